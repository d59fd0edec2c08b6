using Engine.Scene;
using Engine.UI;

/// <summary>The icon of one buff, with the number of its layers.</summary>
public sealed class BattleRecordBuffTemplete : Component
{
    public Text? buffCountText;
    public OImage? buffIcon;
}
