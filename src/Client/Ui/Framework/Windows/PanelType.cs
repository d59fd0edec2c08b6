/// <summary>How the window manager keeps a window; chosen by whoever opens it.</summary>
public enum PanelType
{
    /// <summary>A main page. Opening one deactivates and freezes the others.</summary>
    TAB,

    /// <summary>On the stack, and forgotten when it closes.</summary>
    NORMAL,

    /// <summary>Never on the stack, and kept until the manager is cleared.</summary>
    NEVERDESTROY,

    /// <summary>On the stack, and remembered when it closes, so that the next open shows the same object.</summary>
    DISABLE,
}
