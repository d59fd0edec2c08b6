using System.Collections;
using System.Reflection;
using Engine.Assets;
using Engine.Scene;
using glib;

namespace World.Tests;

/// <summary>What the running game holds on to, for tests that look for leaks. Textures live in their bundles.</summary>
/// <param name="Objects">Without the pool of floating numbers, which grows to the most that were ever seen at once.</param>
internal sealed record Holdings(int Objects, int Bundles, int References, int Listeners, long Bytes)
{
    private const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    public static Holdings Count() => new(
        SceneObject.FindAll<Transform>()
            .Where(root => root.Parent == null && root.GetBelow<BattleRecordPlayerDamageText>(inactive: true) == null)
            .Sum(root => root.GetAllBelow<Transform>(inactive: true).Length),
        AssetStore.Bundles.Count,
        ValuesOf<GameAssetRequest>(typeof(GameAssets), null, "s_requests").Sum(request => request.ReferencedCount),
        ValuesOf<ICollection>(typeof(GEventBridge), G.S.EventBridge, "s_eventListenerDict").Sum(listeners => listeners.Count),
        GC.GetTotalMemory(forceFullCollection: true));

    private static IEnumerable<T> ValuesOf<T>(Type type, object? owner, string map) =>
        ((IDictionary)type.GetField(map, Hidden)!.GetValue(owner)!).Values.Cast<T>();
}
