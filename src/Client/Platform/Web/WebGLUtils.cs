using Engine.Scene;

/// <summary>Helpers of the browser build. Here they do nothing.</summary>
public static class WebGLUtils
{
    public static void AddWxInputHelper(Action<string>? onConfirmCallBack, Action<string>? onCompleteCallBack, SceneObject? obj)
    {
    }
}
