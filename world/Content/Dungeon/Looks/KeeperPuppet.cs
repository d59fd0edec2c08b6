/*
 * Assembles the keeper from sprites on nested joints and gives him a looping breath clip, plus
 * short clips for speech. The constructor builds the tree from back to front, since later siblings
 * are drawn over earlier ones. Joints are placed in drawing coordinates relative to their parent
 * joint and multiplied by the scale. Breath and speech turn different joints, so they can play at
 * the same time.
 */
using Engine.Animation;

namespace Velquin.Content.Dungeon;

/// <summary>The lamp keeper, jointed and breathing. Places are those of his drawing, in which he is 200 high.</summary>
internal sealed class KeeperPuppet
{
    private const float BreathSeconds = 2.4f, ClothDelay = 0.08f;
    private const float WagSeconds = 0.16f, NodSeconds = 0.6f;

    /// <summary>
    /// Measured from the feet, with y pointing down, so heights are negative.
    /// </summary>
    private static readonly Vector2 Hip = new(0, -66), Back = new(-26, -90), Shoulder = new(18, -96), Wick = new(70.5f, -162);
    private static readonly Vector2 Neck = new(10, -110), Chin = new(30, -120);

    private static readonly (Vector2 Hook, float Drop, Color Color)[] Lanterns =
    [
        (new(-86, -191), 27, Palette.Coral),
        (new(-50, -197), 35, Palette.Gold),
        (new(-75, -116), 24, Palette.Mint),
    ];

    /// <summary>
    /// Part of both the sprite paths and the clip paths. Clips are written once per path with moves
    /// already scaled, so puppets that share a sheet must share the scale too.
    /// </summary>
    private readonly string _sheet;
    private readonly float _scale;
    private readonly RectTransform _root, _nod;
    private readonly Image _beard;
    private readonly List<Image> _lanterns = [];

    /// <param name="sheet">The one that has his parts at that scale.</param>
    public KeeperPuppet(Component parent, string sheet, float scale)
    {
        _sheet = sheet;
        _scale = scale;
        _root = parent.EmptyChild("Keeper");
        _root.Skin("Shadow", "disc").Sized(96 * scale, 16 * scale).Tinted(Palette.Ink.WithAlpha(0.45f));

        var back = Joint(_root, "Back", Back);
        Piece(back, "bough");
        // ToArray hangs the lanterns now. Left lazy, they would be hung only when the clip is
        // written, which happens just once per path.
        var hooks = Lanterns.Index().Select(lantern => Hang(back, lantern.Index)).ToArray();
        var arm = Joint(_root, "Arm", Shoulder);
        var wick = Joint(arm, "Wick", Wick - Shoulder);
        wick.Light("Light", Palette.Gold.WithAlpha(0.9f), 0, -13 * scale, 104 * scale);
        var flame = Piece(wick, "flame");
        Piece(arm, "staff");
        Piece(_root, "legs");
        var torso = Joint(_root, "Torso", Hip);
        Piece(torso, "torso");
        var neck = Joint(torso, "Neck", Neck - Hip);
        // A joint of its own below the neck, because the breath clip already turns the neck.
        _nod = neck.EmptyChild("Nod");
        Piece(_nod, "head");
        _beard = Piece(Joint(_nod, "Chin", Chin - Neck), "beard");

        _root.Playing($"{sheet}/keeper-breath", loops: true, motion: clip =>
        {
            clip.Y(torso).Swings(BreathSeconds, 2 * scale, 0);
            clip.Turn(torso).Swings(BreathSeconds, 1.5f, 0);
            // Cancels the torso's 1.5 degrees, so the head stays level.
            clip.Turn(neck).Swings(BreathSeconds, -1.5f, 0);
            clip.Turn(arm).Swings(BreathSeconds, 1, 0);
            clip.Turn(back).Swings(BreathSeconds, 2, 0);
            clip.Height(flame).Swings(BreathSeconds, 1.1f, 0.94f, 1.06f, 0.97f, 1.12f, 0.95f, 1.04f, 1);
            // Each hook starts 0.08 seconds after the one before and swings for that much less:
            // the third waits 0.16 and swings 2.24, which ends with the breath at 2.4. It starts
            // and ends at 1, so the loop has no jump.
            foreach (var (index, hook) in hooks.Index())
                clip.Turn(hook).From(1).At(index * ClothDelay).Swings(BreathSeconds - index * ClothDelay, -5, 1);
        });
    }

    /// <summary>Short clips that end at rest. The keeper talks as long as they are played again and again.</summary>
    public ClipPlayer[] Speech() =>
    [
        _root.Holding($"{_sheet}/keeper-wag", clip => clip.Turn(_beard).Swings(WagSeconds, 4, 0)),
        _root.Holding($"{_sheet}/keeper-nod", clip =>
        {
            clip.Turn(_nod).Swings(NodSeconds, 2, 0);
            // Turns the lanterns and not their hooks, which the breath clip moves.
            _lanterns.ForEach(lantern => clip.Turn(lantern).At(ClothDelay).Swings(NodSeconds - ClothDelay, 3, 0));
        }),
    ];

    private RectTransform Hang(RectTransform back, int index)
    {
        var (place, drop, color) = Lanterns[index];
        var hook = Joint(back, $"Hook{index + 1}", place - Back);
        // The light is centred where the lantern hangs and is three times the drop wide: 81 for a
        // drop of 27 at scale 1.
        hook.Light("Light", color.WithAlpha(0.6f), 0, drop * _scale, 3 * drop * _scale);
        _lanterns.Add(Piece(hook, $"lantern-{index + 1}"));
        return hook;
    }

    private RectTransform Joint(Component parent, string name, Vector2 place) =>
        parent.EmptyChild(name, place.X * _scale, place.Y * _scale);

    private OImage Piece(Component joint, string part) => joint.Piece($"{_sheet}/keeper-{part}");
}
