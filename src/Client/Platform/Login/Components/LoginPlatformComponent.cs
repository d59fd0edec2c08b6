using Engine;
using Engine.Scene;

/// <summary>The base of a platform that needs the engine's hooks. While initialized it has an object whose stub passes them on.</summary>
public abstract class LoginPlatformComponent : LoginPlatformBase
{
    protected SceneObject? _attachSceneObject;
    protected LoginPlatformComponentStub? _componentScript;

    public override void InitializePlatform()
    {
        if (_attachSceneObject != null)
            return;

        _attachSceneObject = new SceneObject(GetType().FullName!);
        _attachSceneObject.KeepAcrossScenes();
        _componentScript = AttachStubComponent();
        _componentScript.OnStubAwake = OnStubAwake;
        _componentScript.OnStubStart = OnStubStart;
        _componentScript.OnStubEnable = OnStubEnable;
        _componentScript.OnStubDestroy = OnStubDestroy;
        _componentScript.OnStubApplicationPause = OnStubApplicationPause;
        _componentScript.OnStubApplicationFocus = OnStubApplicationFocus;
        _componentScript.OnNativeCall = OnNativeCall;
    }

    public override void DestroyPlatform()
    {
        // The object goes only at the end of the frame; the platform hears of it now, and nothing afterwards.
        Action? destroyed = _componentScript == null ? null : _componentScript.OnStubDestroy;
        _componentScript?.Unbind();
        EngineObject.Destroy(_attachSceneObject);
        _attachSceneObject = null;
        _componentScript = null;
        destroyed?.Invoke();
    }

    protected virtual LoginPlatformComponentStub AttachStubComponent() => _attachSceneObject!.Add<LoginPlatformComponentStub>();

    protected virtual void OnStubDestroy()
    {
    }

    /// <summary>Called only when the stub is enabled again: the first time comes before it is bound.</summary>
    protected virtual void OnStubEnable()
    {
    }

    protected virtual void OnStubStart()
    {
    }

    /// <summary>Not called for a stub that is created active, which is before it is bound.</summary>
    protected virtual void OnStubAwake()
    {
    }

    protected virtual void OnStubApplicationPause(bool isPause)
    {
    }

    protected virtual void OnStubApplicationFocus(bool isonfocus)
    {
    }

    protected virtual void OnNativeCall(object?[] args)
    {
    }
}
