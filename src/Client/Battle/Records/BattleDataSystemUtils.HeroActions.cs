using System.Text.Json.Nodes;
using glib;

// Which animations of which heroes have an effect or a sound of their own. The lists spare a failing load for all the others.
public static partial class BattleDataSystemUtils
{
    public const string HeroActionFile = "UpdateRes/HeroActionConfig/HeroActionSound.bytes";

    public static JsonNode?[]? heroEffectDatas, heroActionSoundDatas;

    private static (JsonNode?[]? List, string[] Entries) _readHeroEffects = (null, []);

    /// <summary><see cref="heroEffectDatas"/> as texts. They are read anew when another list has been put there.</summary>
    internal static string[] HeroEffectEntries
    {
        get
        {
            if (_readHeroEffects.List != heroEffectDatas)
                _readHeroEffects = (heroEffectDatas, [.. (heroEffectDatas ?? []).Select(listed => JsonUtils.ToString(listed) ?? "")]);
            return _readHeroEffects.Entries;
        }
    }

    public static void PreLoadHeroActionSoundConf()
    {
        if (heroEffectDatas == null && heroActionSoundDatas == null)
            RoutineProxy.Start(VersionedFile.Read(HeroActionFile, bytes => LoadConfComplete(bytes != null, null, bytes)));
    }

    public static void LoadConfComplete(bool success, string? reason, byte[]? bytes)
    {
        if (bytes is not { Length: > 0 } || JsonUtils.Parse(StringUtils.DecodeFile(bytes)) is not { } lists)
            return;
        heroEffectDatas = JsonUtils.GetArray(lists, "HeroEffects");
        heroActionSoundDatas = JsonUtils.GetArray(lists, "HeroActionSounds");
    }

    public static bool CheckHasHeroAction(string? entry) => IsListed(entry, heroEffectDatas);

    public static bool CheckHasHeroSound(string? entry) => IsListed(entry, heroActionSoundDatas);

    /// <summary>False is certain and costs no text, which counts for the animations that every figure keeps returning to.</summary>
    internal static bool MayHaveHeroAction(string animation)
    {
        foreach (string entry in HeroEffectEntries)
        {
            if (entry.Contains(animation))
                return true;
        }
        return false;
    }

    private static bool IsListed(string? entry, JsonNode?[]? list) =>
        entry != null && list != null && Array.Exists(list, listed => JsonUtils.ToString(listed) == entry);
}
