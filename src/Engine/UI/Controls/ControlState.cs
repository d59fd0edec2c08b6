namespace Engine.UI;

/// <summary>How a control is to look at the moment.</summary>
public enum ControlState
{
    Normal,
    Hovered,
    Pressed,
    Off,
}
