/// <summary>Which way <see cref="WebGLUICorrect"/> moves an element.</summary>
public enum UICorrect_AndchorPosition
{
    NONE,
    LEFT,
    RIGHT,
    TOP,
    DOWN,
}
