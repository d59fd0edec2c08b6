using Engine.Platform;
using Engine.Scene;

/// <summary>A display that a debug command switches, and whose state outlasts a restart.</summary>
public abstract class DebugDisplay(string preference, string template)
{
    private SceneObject? _go;

    protected bool IsOpen => Preferences.Get(preference, 0) == 1;

    protected void Switch(bool on)
    {
        Preferences.Set(preference, on ? 1 : 0);
        GameDebuger.DestroyGo(_go);
        _go = on ? GameDebuger.Instance?.InstSceneobject(template, true) : null;
    }

    protected void Restore()
    {
        if (IsOpen)
            Switch(true);
    }
}
