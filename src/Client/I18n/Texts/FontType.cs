/// <summary>The roles that a font can have. The value is the index into the font settings of <see cref="Language"/>.</summary>
public enum FontType
{
    DefaultFont = 0,
    LightFont = 1,
    NumberFont = 2,
    InputFont = 3,
    DoNotChange = 10,
}
