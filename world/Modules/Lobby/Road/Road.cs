/// <summary>How far the player has come on the road. The ids of its levels count from 1.</summary>
public static class Road
{
    public static uint Won => Math.Max(Next, 1) - 1;

    /// <summary>The level that March fights. Once all are won, that is the last one again.</summary>
    public static LEVEL_CONF? Level => TableRow.Find<LEVEL_CONF>(Next) ?? TableRow.Find<LEVEL_CONF>(Won);

    /// <summary>The server names the level that is to be won next, which lies beyond the road after the last.</summary>
    private static uint Next => PlayerData.Data<uint>(UserDataKey.campaign_Id);
}
