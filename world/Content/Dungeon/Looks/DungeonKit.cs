using Engine.Animation;
using Engine.Graphics;
using Engine.Particles;

namespace Velquin.Content.Dungeon;

/// <summary>What the dungeon's pictures are put together from. Places count from the parent's origin, y downwards.</summary>
[Helper]
internal static class DungeonKit
{
    /// <summary>A sprite below "Dungeon", with its origin at that place.</summary>
    public static OImage Piece(this Component parent, string path, float x = 0, float y = 0)
    {
        var sprite = Catalog.Get<Sprite>($"Dungeon/{path}");
        var image = parent.Picture(sprite.Name, sprite);
        image.Area().Pivot = sprite.Pivot;
        image.Area().AnchoredPosition = new Vector2(x, -y);
        return image;
    }

    /// <summary>A round light, or with a height one that lies on the ground.</summary>
    public static OImage Light(this Component parent, string name, Color color, float x, float y, float width, float? height = null) =>
        parent.Piece("Things/glow", x, y).Named(name).Tinted(color).Sized(width, height ?? width);

    /// <summary>Diamonds that fly apart, and rise as they die down. They are hidden until a clip lets them burst.</summary>
    public static ParticleSystem Diamonds(this Component parent, int count, Color color, float x, float y, float speed = 110)
    {
        var burst = parent.Emitter("Diamonds", Catalog.Get<Sprite>("Dungeon/Things/diamond"), size: 19, speed, seconds: 0.8f);
        burst.Area().AnchoredPosition = new Vector2(x, -y);
        burst.Shape = new EmitterShape { Kind = EmitterShapeKind.Circle, Radius = 18 };
        burst.Gravity = -40;
        burst.SizeOverLifetime = Curve.Through((0, 0.6f), (0.15f, 1), (1, 0.4f));
        return burst.Bursting(count).Colored(Palette.Glow, color, color).Shown(false);
    }

    public static T Named<T>(this T item, string name) where T : Component => item.With(_ => item.Owner.Name = name);

    /// <summary>A further player on the object, for a clip that starts whenever that is shown.</summary>
    public static ClipPlayer Playing(this Component root, string path, Action<ClipBuilder> motion, bool loops = false) =>
        root.Holding(path, motion, loops).With(player => player.PlaysWhenEnabled = player.Clips[0]!.Name);

    /// <summary>The same for a clip that a script starts.</summary>
    public static ClipPlayer Holding(this Component root, string path, Action<ClipBuilder> motion, bool loops = false) =>
        root.Add<ClipPlayer>().With(player => player.Clips = [ClipBuilder.Build($"Dungeon/{path}", root, motion, loops)]);
}
