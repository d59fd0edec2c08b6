/*
 * Keeps one level configuration in static state; each call replaces the last one, and null clears
 * it.
 */
using Engine.Scene;
using Pbdef;

/// <summary>Keeps a level.</summary>
[ForScripts]
public static class LevelFightTimeLine
{
    public static LEVEL_CONF? _currentLevelConf { get; private set; }

    public static void SetLevelFightProperty(Transform? rootObj, LEVEL_CONF? campaginConf) => _currentLevelConf = campaginConf;
}
