using Engine;

/// <summary>The switch of the hooks through which the guide's scripts find their targets.</summary>
public sealed class SystemGuideManager
{
    public static bool isActiveGuide = true;

    static SystemGuideManager() => GameLoop.Resetting += () => (isActiveGuide, CurrentShowingGuideType) = (true, 0);

    /// <summary>The kind of guide on the screen; the scripts give the numbers their meaning.</summary>
    public static int CurrentShowingGuideType { get; private set; }

    public static void SetCurrentShowingGuideType(int currentGuideType) => CurrentShowingGuideType = currentGuideType;
}
