/// <summary>What <see cref="WebGLUICorrect"/> adjusts.</summary>
public enum UICorrectType
{
    AnchorPosition,
    LocalScale,
    LocalEulerAngles,
}
