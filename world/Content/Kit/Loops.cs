using Engine.Animation;
using static System.FormattableString;

namespace Velquin.Content;

/// <summary>Gentle movement that needs no script. An object has one loop; for two at once, put one object inside another.</summary>
[Helper]
public static class Loops
{
    private const int KeysPerWave = 8;

    /// <summary>Turns to and fro about the pivot.</summary>
    /// <param name="phase">Where in the loop it begins, 0 to 1: neighbours should differ.</param>
    public static T Swaying<T>(this T item, float degrees, float seconds, float phase = 0) where T : Component =>
        item.Waving<Transform, T>("LocalEulerAngles.Z", 0, degrees, seconds, phase);

    /// <summary>Moves right and left of where it has been placed.</summary>
    public static T Drifting<T>(this T item, float distance, float seconds, float phase = 0) where T : Component =>
        item.Waving<RectTransform, T>("AnchoredPosition.X", item.Area().AnchoredPosition.X, distance, seconds, phase);

    /// <summary>Moves above and below where it has been placed.</summary>
    public static T Bobbing<T>(this T item, float distance, float seconds, float phase = 0) where T : Component =>
        item.Waving<RectTransform, T>("AnchoredPosition.Y", item.Area().AnchoredPosition.Y, distance, seconds, phase);

    /// <summary>Brightens and dims between two alphas.</summary>
    public static T Breathing<T>(this T item, float least, float most, float seconds, float phase = 0) where T : Graphic =>
        item.Waving<Graphic, T>("Color.A", (least + most) / 2, (most - least) / 2, seconds, phase);

    public static T Spinning<T>(this T item, float seconds) where T : Component =>
        item.Looping<Transform, T>(Invariant($"spin_{seconds}"), "LocalEulerAngles.Z", Curve.Linear(0, 360, seconds, 0));

    /// <summary>No loop: the item and all in it go through these alphas once, whenever it is shown.</summary>
    public static T Fading<T>(this T item, params (float Seconds, float Alpha)[] keys) where T : Component
    {
        string name = string.Join('_', keys.Select(key => Invariant($"{key.Seconds}_{key.Alpha}")));
        item.Add<CanvasGroup>().Alpha = keys[0].Alpha;
        return item.Playing($"fade_{name}", () => new Clip().Animate<CanvasGroup>("", "Alpha", Curve.Through(keys)));
    }

    private static T Waving<TMoved, T>(this T item, string member, float middle, float reach, float seconds, float phase)
        where TMoved : Component where T : Component
    {
        var wave = new Curve(Enumerable.Range(0, KeysPerWave + 1).Select(key =>
        {
            float progress = (float)key / KeysPerWave;
            var (sin, cos) = MathF.SinCos((progress + phase) * MathF.Tau);
            float slope = reach * cos * MathF.Tau / seconds;
            return new CurveKey(progress * seconds, middle + reach * sin, slope, slope);
        }));
        return item.Looping<TMoved, T>(Invariant($"{member}_{middle:0.###}_{reach:0.###}_{seconds}_{phase:0.###}"), member, wave);
    }

    private static T Looping<TMoved, T>(this T item, string name, string member, Curve keys) where TMoved : Component where T : Component =>
        item.Playing(name, () => new Clip { Loops = true }.Animate<TMoved>("", member, keys));

    /// <summary>Movements that are alike share one clip, which is named for its numbers.</summary>
    private static T Playing<T>(this T item, string name, Func<Clip> make) where T : Component
    {
        if (item.Get<ClipPlayer>() != null)
            throw new ContentException($"\"{item.Name}\" has a loop already");

        var clip = Catalog.GetOrAdd($"ArtRes/Loops/{name}", make);
        var player = item.Add<ClipPlayer>();
        player.Clips = [clip];
        player.PlaysWhenEnabled = clip.Name;
        return item;
    }
}
