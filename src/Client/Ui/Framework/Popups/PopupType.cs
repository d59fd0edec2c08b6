/// <summary>How a <see cref="Popup"/> enters and leaves.</summary>
public enum PopupType
{
    None,
    Slider,
    Fade,
    Drop,
    Scale,
}
