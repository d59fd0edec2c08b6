using Engine.Scene;

/// <summary>The browser build's sign that files are being fetched. Here it does nothing.</summary>
public sealed class WebGLResLoadWaitPanel : Component
{
    public SceneObject? rotateObj;

    public override void Enabled()
    {
    }

    public override void Disabled()
    {
    }

    public void OnRotateObjLoadChanged(object? arg)
    {
    }
}
