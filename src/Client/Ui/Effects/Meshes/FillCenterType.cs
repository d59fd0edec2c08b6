/// <summary>What a <see cref="FillCenter"/> puts into a panel; the names are those of its templates.</summary>
public enum FillCenterType
{
    Panel1 = 0,
    Panel2 = 1,
    Panel3 = 3,
    Color = 100,
    Texture = 200,
}
