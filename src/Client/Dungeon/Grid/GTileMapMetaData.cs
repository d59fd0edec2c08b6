using Engine.Scene;

/// <summary>The authored version and the bounds of a navigation layer; the bounds include their edges.</summary>
public sealed class GTileMapMetaData : Component
{
    public string Version = "";
    public int LeftBottomX;
    public int LeftBottomY;
    public int RightTopX;
    public int RightTopY;

    internal bool Contains(CellPos cell) => cell.x >= LeftBottomX && cell.x <= RightTopX && cell.y >= LeftBottomY && cell.y <= RightTopY;
}
