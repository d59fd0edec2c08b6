namespace Engine.Particles;

/// <summary>Cuts the texture into a grid of pictures, through which each particle goes during its life.</summary>
[Authored]
public sealed class TextureSheet
{
    public int Columns = 1;
    public int Rows = 1;
    public float Cycles = 1;
}
