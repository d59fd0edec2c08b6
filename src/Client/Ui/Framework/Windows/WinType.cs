/// <summary>The role of a window. Closing all windows spares those at the <see cref="Bottom"/>.</summary>
public enum WinType
{
    Bottom,
    Popup,
    ThreeMain,
}
