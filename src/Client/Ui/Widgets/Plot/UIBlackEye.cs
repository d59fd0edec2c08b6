using System.Numerics;
using Engine.Routines;
using Engine.Scene;

/// <summary>Covers its rectangle with black lids that blink open. Look and timing are those of the template.</summary>
public sealed class UIBlackEye : Component
{
    public const string TemplatePath = "Common/PlotBlackEye/Prefabs/blackEye";

    [ForScripts]
    public int tempOpenTimes;
    [ForScripts]
    public float tempOpenDuration, tempCloseDuration, tempOpenStartValue, tempOpenEndValue, tempEndFadeOutValue;

    private RoutineHandle? eyeLoadRoutine;
    private Action? eyeOpenCompleteCallBack;
    private GameAssetRequest? tempMatRequest;
    private SceneObject? _blackObj;

    public override void Destroying() => Release();

    public override void Discarded() => Release();

    /// <param name="callBack">Called when the eye is open, or when there is none to show.</param>
    /// <param name="loadCompleteCallBack">Called just before the screen turns black.</param>
    public void Play(
        int openTimes, float openDuration, float openStartValue, float openEndValue, float endFadeOutValue,
        Action? callBack, Action? loadCompleteCallBack)
    {
        eyeOpenCompleteCallBack = callBack;
        RoutineProxy.Stop(eyeLoadRoutine);
        if (tempMatRequest is not null)
        {
            Show(loadCompleteCallBack);
            return;
        }

        eyeLoadRoutine = RoutineProxy.Start(GameAssets.Fetch<SceneObject>(TemplatePath, request =>
        {
            tempMatRequest = request;
            Show(loadCompleteCallBack);
        }));
    }

    private void Show(Action? aboutToShow)
    {
        aboutToShow?.Invoke();
        if (tempMatRequest?.asset is not SceneObject blackEyeTemplate)
        {
            End();
            return;
        }

        DestroyNow(_blackObj);
        _blackObj = Copy(blackEyeTemplate, Transform);
        _blackObj.Get<BlackEyeProperty>()?._propertyValue = Vector4.Zero;
        _blackObj.Transform.LocalScale = Vector3.One;
        _blackObj.Transform.LocalPosition = Vector3.Zero;
        _blackObj.Transform.LocalRotation = Quaternion.Identity;
        AnimationUtils.AddCompleteCallBack(_blackObj, End);
        _blackObj.Active = true;
    }

    // The callback comes last: it may play the next effect.
    private void End()
    {
        Action? opened = eyeOpenCompleteCallBack;
        Release();
        opened?.Invoke();
    }

    private void Release()
    {
        RoutineProxy.Stop(eyeLoadRoutine);
        ObjectUtils.DisposeGameAssetAndObj(tempMatRequest, _blackObj);
        tempMatRequest = null;
        _blackObj = null;
        eyeOpenCompleteCallBack = null;
    }
}
