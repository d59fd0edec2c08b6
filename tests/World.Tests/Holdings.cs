/*
 * Counts scene objects, graphics textures, asset bundles, request references, event listeners,
 * tweens and managed bytes in one record, so that two counts taken at different moments can be
 * compared by value. Two of the figures have no public access and are read by reflection.
 */
using System.Collections;
using System.Reflection;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.Tweening;
using glib;

namespace World.Tests;

/// <summary>What the running game holds on to, for tests that look for leaks.</summary>
/// <param name="Textures">Those in graphics memory; none without a window.</param>
internal sealed record Holdings(int Objects, int Textures, int Bundles, int References, int Listeners, int Tweens, long Bytes)
{
    private const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    /// <summary>
    /// Objects are summed from the roots down, inactive ones included. The full collection keeps
    /// garbage out of the bytes.
    /// </summary>
    public static Holdings Count() => new(
        SceneObject.FindAll<Transform>().Where(root => root.Parent == null).Sum(root => root.GetAllBelow<Transform>(inactive: true).Length),
        Texture.GraphicsCount,
        AssetStore.Bundles.Count,
        ValuesOf<GameAssetRequest>(typeof(GameAssets), null, "s_requests").Sum(request => request.ReferencedCount),
        ValuesOf<ICollection>(typeof(GEventBridge), G.S.EventBridge, "s_eventListenerDict").Sum(listeners => listeners.Count),
        Tween.LiveCount,
        GC.GetTotalMemory(forceFullCollection: true));

    /// <summary>
    /// Finds non-public fields alone, by name: a renamed or public map gives null and the count
    /// throws. The owner is null for a static map.
    /// </summary>
    private static IEnumerable<T> ValuesOf<T>(Type type, object? owner, string map) =>
        ((IDictionary)type.GetField(map, Hidden)!.GetValue(owner)!).Values.Cast<T>();
}
