/// <summary>The kind of a <see cref="GraphicSetter"/>'s default target.</summary>
public enum GraphicSetterType
{
    None,
    OImage,
    Image,
    RawImage,
    ORawImage,
    AlphaCombinedImage,
}
