/// <summary>Lets a button open a window.</summary>
public sealed class WindowsDemo : ScriptComponent
{
    public void Open(string window) => UIManager.OpenWinDirectly(window);
}
