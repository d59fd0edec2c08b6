/*
 * Fades a mask plane in and out through one tween that drives the material's opacity. Starting and
 * stopping both pass through FadeTo, which first cancels the pending timed stop and the running
 * tween, so the latest request wins. Layers are switched by separate calls; fading moves no object
 * between them.
 */
using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;

/// <summary>Darkens the scene behind a plane, and moves objects to a layer that the plane does not cover, so that they stand out.</summary>
public sealed class Highlighting3D : Component
{
    public const float FadeInResultAlpha = 0.5f;
    public const float FadeInTime = 0.5f;
    public const float FadeOutResultAlpha = 0;
    public const float FadeOutTime = 0.5f;

    private static readonly PropertyId MaskOpacity = "_MaskOpacity";

    [Authored]
    internal MeshDrawer? _maskPlane;

    private Material? _maskMat;
    private float _currentAlpha;
    private Tween? _currentAlphaTween;
    private RoutineHandle? _delayStopRoutine;

    public override void Created()
    {
        if (_maskPlane == null)
            return;

        _maskMat = _maskPlane.Material;
        // Comes after the material is fetched, so that the opacity is zeroed as well as the plane
        // hidden.
        SetMaskAlpha(0);
    }

    public override void Destroying() => StopCurrentTween();

    public float GetMaskAlpha() => _currentAlpha;

    public void SetMaskAlpha(float value)
    {
        _currentAlpha = value;
        _maskMat?.SetFloat(MaskOpacity, value);
        // At 0 the plane's object is switched off altogether, and the first step above 0 brings it
        // back.
        if (_maskPlane != null)
            _maskPlane.Owner.Active = value > float.Epsilon;
    }

    /// <param name="timeoutTime">Seconds until it stops by itself; 0 keeps it until it is stopped.</param>
    public void StartHighlight(float timeoutTime, float fadeInTime, float fadeOutTime)
    {
        FadeTo(FadeInResultAlpha, fadeInTime);
        // Must follow FadeTo, which would end this routine. The wait runs alongside the fade-in:
        // with 3 and 0.5 seconds, full darkness lasts about 2.5.
        if (timeoutTime > 0)
            _delayStopRoutine = RunRoutine(DelayStopHighlight(timeoutTime, fadeOutTime));
    }

    public void StopHighlight(float fadeOutTime) => FadeTo(FadeOutResultAlpha, fadeOutTime);

    public void StopHighlightAndWait(Action? callback)
    {
        StopHighlight(FadeOutTime);
        // The field is cleared before the callback runs, so a fade that the callback starts is not
        // killed. A null callback adds nothing.
        _currentAlphaTween?.OnComplete(StopCurrentTween + callback);
    }

    public IEnumerator DelayStopHighlight(float time, float fadeOutTime)
    {
        yield return Wait.Seconds(time);
        StopHighlight(fadeOutTime);
    }

    public void ResetObjectLayerToDefault(IEnumerable<SceneObject?> objects) => ResetObjectLayerTo(objects, "Default");

    public void ResetObjectLayerToHighlighting3D(IEnumerable<SceneObject?> objects) => ResetObjectLayerTo(objects, "Highlighting3D");

    private static void ResetObjectLayerTo(IEnumerable<SceneObject?> objects, string layerName)
    {
        // Null entries are skipped, and inactive descendants move too. Former layers are not
        // remembered.
        foreach (Transform member in objects.Where(root => root != null).SelectMany(root => root!.GetAllBelow<Transform>(inactive: true)))
            member.Owner.LayerName = layerName;
    }

    private void FadeTo(float alpha, float seconds)
    {
        StopDelayStopRoutine();
        StopCurrentTween();
        // Starts from the present alpha, so a fade interrupted at 0.2 goes on from 0.2 without a
        // jump, over the full time.
        _currentAlphaTween = Tween.Value(GetMaskAlpha, SetMaskAlpha, alpha, seconds).OnComplete(StopCurrentTween);
    }

    private void StopDelayStopRoutine()
    {
        EndRoutine(_delayStopRoutine);
        _delayStopRoutine = null;
    }

    private void StopCurrentTween()
    {
        _currentAlphaTween?.Kill();
        _currentAlphaTween = null;
    }
}
