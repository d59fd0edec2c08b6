/*
 * Turns the engine's hooks into calls of replaceable delegates, so that a login platform, which is
 * no component itself, can react to them. The platform adds the stub, binds the delegates
 * afterwards, and cuts them with Unbind when it is destroyed. A hook without a delegate does
 * nothing.
 */
using Engine.Assets;
using Engine.Scene;

/// <summary>Passes the engine's hooks, and data from the host app, on to a <see cref="LoginPlatformComponent"/>.</summary>
[BuiltInOnly]
public class LoginPlatformComponentStub : Component
{
    /// <summary>Gets the arguments of a call from the host app.</summary>
    public delegate void NativeCallCallback(object?[] args);

    public Action? OnStubAwake { get; set; }

    public Action? OnStubStart { get; set; }

    public Action? OnStubEnable { get; set; }

    public Action? OnStubDestroy { get; set; }

    public Action<bool>? OnStubApplicationPause { get; set; }

    public Action<bool>? OnStubApplicationFocus { get; set; }

    public NativeCallCallback? OnNativeCall { get; set; }

    public override void Created() => OnStubAwake?.Invoke();

    public override void Enabled() => OnStubEnable?.Invoke();

    public override void FirstFrame() => OnStubStart?.Invoke();

    public override void AppPaused(bool paused) => OnStubApplicationPause?.Invoke(paused);

    public override void AppFocus(bool focused) => OnStubApplicationFocus?.Invoke(focused);

    public override void Destroying() => OnStubDestroy?.Invoke();

    public void NativeCall(object?[] args) => OnNativeCall?.Invoke(args);

    /// <summary>
    /// The object outlives this call until the frame ends, so without it Destroying would still
    /// reach the platform. A caller that needs OnStubDestroy must read it beforehand.
    /// </summary>
    internal void Unbind()
    {
        OnStubAwake = OnStubStart = OnStubEnable = OnStubDestroy = null;
        OnStubApplicationPause = OnStubApplicationFocus = null;
        OnNativeCall = null;
    }
}
