/// <summary>Why a map cannot be played.</summary>
public enum DungeonLoadFailure
{
    /// <summary>The template is missing or lacks a part.</summary>
    Template,

    /// <summary>A navigation file is missing or damaged.</summary>
    NavigationMap,

    /// <summary>The saved progress belongs to another map; beginning anew helps.</summary>
    Progress,
}
