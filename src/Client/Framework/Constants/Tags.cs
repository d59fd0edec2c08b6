/// <summary>The tags that scene objects can carry.</summary>
public static class Tags
{
    /// <summary>
    /// The number has no leading zero: TAG_1 is "Tag1", not "Tag01". A name built as "Tag" plus a
    /// number from 1 to 20 therefore matches one of these constants.
    /// </summary>
    public const string TAG_1 = "Tag1";
    public const string TAG_2 = "Tag2";
    public const string TAG_3 = "Tag3";
    public const string TAG_4 = "Tag4";
    public const string TAG_5 = "Tag5";
    public const string TAG_6 = "Tag6";
    public const string TAG_7 = "Tag7";
    public const string TAG_8 = "Tag8";
    public const string TAG_9 = "Tag9";
    /// <summary>
    /// Sorted as text, this comes before "Tag2".
    /// </summary>
    public const string TAG_10 = "Tag10";
    public const string TAG_11 = "Tag11";
    public const string TAG_12 = "Tag12";
    public const string TAG_13 = "Tag13";
    public const string TAG_14 = "Tag14";
    public const string TAG_15 = "Tag15";
    public const string TAG_16 = "Tag16";
    public const string TAG_17 = "Tag17";
    public const string TAG_18 = "Tag18";
    public const string TAG_19 = "Tag19";
    public const string TAG_20 = "Tag20";
}
