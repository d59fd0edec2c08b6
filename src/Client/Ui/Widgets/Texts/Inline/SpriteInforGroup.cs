using Engine;

/// <summary>The frames of one picture of a <see cref="SpriteAsset"/>.</summary>
[Authored]
public sealed class SpriteInforGroup
{
    public string Tag = "";
    public List<SpriteInfor> ListSpriteInfor = [];
    public float Width = 1;
    public float Height = 1;
    public float Size = 24;
}
