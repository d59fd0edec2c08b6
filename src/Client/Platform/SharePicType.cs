/// <summary>The kinds of picture that can be shared.</summary>
[ForScripts]
public static class SharePicType
{
    /// <summary>
    /// Code and scripts may compare these texts exactly, case included. As constants they are also
    /// copied into other assemblies at compile time, so after a changed value those must be built
    /// again.
    /// </summary>
    public const string Destroyed = "destroyed";
    public const string FindIsland = "findIsland";
    public const string WantedOrder = "wantedOrder";
    public const string WantedIn = "wantedIn";
    /// <summary>
    /// The value ends in a small k, unlike the name.
    /// </summary>
    public const string StealCK = "stealCk";
    public const string KillBoss = "killBoss";
    public const string HelpKillBoss = "helpKillBoss";
    public const string PuzzleFinish = "puzzleFinish";
    public const string PuzzleOnline = "puzzleOnline";
    public const string Lottery = "lottery";
    public const string BeyondFriend = "beyondFriend";
    public const string CaptureIsland = "captureIsland";
    public const string HandBook = "handBook";
    public const string MapAerialView = "mapAerialView";
    public const string RelationNetReport = "relationNetReport";
    public const string WeeklyPaper = "weeklyPaper";
    public const string PicPiece = "picPiece";
    /// <summary>
    /// From here some names and values part ways: this one adds "Share" in the value alone.
    /// </summary>
    public const string OlTime = "olTimeShare";
    /// <summary>
    /// The value speaks of a slingshot, so a search for the name does not find it.
    /// </summary>
    public const string AngryBird = "slingshotShare";
    public const string DungeonShare = "dungeonShare";
    public const string StealShare = "stealShare";
    /// <summary>
    /// Name and value differ in sense: the shield's constant holds "attackShare".
    /// </summary>
    public const string ShieldShare = "attackShare";
    public const string InviteShare = "inviteShare";
    public const string RecruitmentShare = "recruitmentShare";
    public const string Icon = "icon";
    public const string Common = "common";
    public const string BigImage = "bigImage";
}
