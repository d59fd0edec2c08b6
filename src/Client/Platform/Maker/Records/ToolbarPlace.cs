namespace lorvansdk;

/// <summary>Where the maker's SDK shows its toolbar.</summary>
public enum ToolbarPlace
{
    LORVAN_SDK_TOOLBAR_TOP_LEFT = 1,
    LORVAN_SDK_TOOLBAR_TOP_RIGHT = 2,
    LORVAN_SDK_TOOLBAR_MID_LEFT = 3,
    LORVAN_SDK_TOOLBAR_MID_RIGHT = 4,
    LORVAN_SDK_TOOLBAR_BOT_LEFT = 5,
    LORVAN_SDK_TOOLBAR_BOT_RIGHT = 6,
}
