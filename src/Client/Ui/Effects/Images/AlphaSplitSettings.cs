using Engine;

/// <summary>Whether images may take their alpha from a second texture. All are off until a script sets them.</summary>
public static class AlphaSplitSettings
{
    public static bool ALPHA_SPLIT_FOR_IOS;
    public static bool ALPHA_SPLIT_FOR_ANDROID;
    public static bool USE_NATIVE_ALPHA_SPLIT_SCHEME_ON_ANDROID;

    static AlphaSplitSettings() =>
        GameLoop.Resetting += () => ALPHA_SPLIT_FOR_IOS = ALPHA_SPLIT_FOR_ANDROID = USE_NATIVE_ALPHA_SPLIT_SCHEME_ON_ANDROID = false;

    /// <summary>The Android switch decides on every platform.</summary>
    public static bool AllowAlphaSplitForCurrentPlatform() => ALPHA_SPLIT_FOR_ANDROID;
}
