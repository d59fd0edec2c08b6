using System.Collections;
using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.Time;

/// <summary>The smaller form of <see cref="UIShaker"/>: pops in when enabled, or breathes whether or not a red point shows.</summary>
public sealed class ButtonShaker : Component
{
    private const float PopSeconds = 0.5f;

    public ShakeType shakeType;

    private Breath _breath = Breath.None;
    private bool _holdsElement;
    private float gap = 2;
    private Animator? ani;

    /// <summary>How the button draws attention.</summary>
    public enum ShakeType
    {
        None,
        gapScaleWithRedPoint,
        listItemAppearScale,
        UIMainAppear,
    }

    public override void Created()
    {
        ani = this.Get<Animator>();
        this.RecordRestScale();
    }

    public override void Enabled() => RunRoutine(Begin());

    public override void EachFrame()
    {
        if (shakeType is not (ShakeType.gapScaleWithRedPoint or ShakeType.UIMainAppear))
        {
            LetGo();
            return;
        }

        gap -= GameClock.Step;
        _holdsElement = true;
        ani.Switch(false);
        Transform.LocalScale = _breath.ScaleAt(gap);
        if (gap > -Breath.Length)
            return;

        LetGo();
        ani = null;
    }

    /// <summary>The element may come back with another motion, which would not end this breath.</summary>
    public override void Disabled()
    {
        EndRoutines();
        LetGo();
    }

    /// <summary>Takes effect when the shaker is next enabled.</summary>
    public void SetShakeType(ShakeType mShakeType) => shakeType = mShakeType;

    /// <summary>The engine never calls it.</summary>
    [ForScripts]
    public void OnBecameVisible() => Debug.Log("OnBecameVisible:" + Utils.GetTransformPath(Transform, editorOnly: true));

    private void LetGo()
    {
        if (!_holdsElement)
            return;

        _holdsElement = false;
        Transform.LocalScale = Vector3.One;
        ani.Switch(true);
        if (gap < 0)
            gap = Breath.Pause;
    }

    private IEnumerator Begin()
    {
        switch (shakeType)
        {
            case ShakeType.gapScaleWithRedPoint:
                _breath = Breath.Plain;
                break;
            case ShakeType.listItemAppearScale:
                ani.Switch(false);
                Transform.Pop(PopSeconds).OnComplete(() => ani.Switch(true));
                break;
            case ShakeType.UIMainAppear:
                yield return null;
                _breath = Breath.Faint;
                break;
        }
    }
}
