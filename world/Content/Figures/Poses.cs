/*
 * Holds, for each build of rig, the bone turns and hip movement of the moments from which
 * animations are strung. FigureBuilder picks a set by the rig's build, with OfHero changing a few
 * turns for some heroes, and Motion turns the poses into curves. Motion walks the bones of the
 * skeleton and looks each up by name, so a misspelt bone raises no error and simply has no effect.
 * A bone that a pose leaves out counts as turned by 0, not as left where the pose before had it.
 * The boss dodges with the pose of rest, so his dodge has its usual length but no movement.
 */
namespace Velquin.Content.Figures;

/// <summary>The poses that all figures of one build share. A figure passes over the bones it lacks.</summary>
internal sealed record Poses(
    Pose Breathe, Pose Step, Pose OtherStep, Pose Ready, Pose Strike, Pose Invoke, Pose Hit, Pose Dodge, Pose Stun, Pose Weary, Pose Fallen)
{
    /// <summary>
    /// The second number of a pose moves the hip down, so Invoke's -26 lifts the body and Fallen's
    /// 50 lowers it. Motion negates turns and heights: Strike's itemN of 46 becomes -46 in the
    /// rotation curve. A pose serves several animations; Step, for one, begins and ends the walk,
    /// which lets it repeat without a jump, and also begins the entry and is passed in the jump.
    /// Healer and Ferry use this set unchanged, while the other heroes copy Ready and Strike
    /// through But, so a change here reaches them too, save for the bones they replace: Lancer
    /// strikes with itemN at 71 but keeps the torso's 16.
    /// </summary>
    public static Poses Hero { get; } = new(
        Breathe: new(0, 2)
        {
            ["torso"] = 1.5f, ["head"] = -1.5f, ["armN"] = 2.5f, ["armF"] = -2,
            ["skirt"] = -1.5f, ["sash"] = 2, ["back"] = 4, ["hair"] = 5, ["crest"] = 4, ["charm"] = 5,
        },
        Step: new(0, -2)
        {
            ["legF"] = -20, ["legN"] = 18, ["torso"] = 3, ["head"] = -2, ["armN"] = -6,
            ["skirt"] = 3, ["back"] = 8, ["hair"] = 8, ["crest"] = 6, ["charm"] = -8,
        },
        OtherStep: new(0, 1)
        {
            ["legF"] = 22, ["legN"] = -24, ["torso"] = 3, ["head"] = -2, ["armN"] = 4,
            ["skirt"] = -1, ["back"] = 3, ["hair"] = 3, ["crest"] = 2, ["charm"] = 6,
        },
        Ready: new(-10, 4)
        {
            ["legF"] = -10, ["legN"] = 10, ["torso"] = -12, ["head"] = 8, ["armN"] = 12, ["armF"] = 14, ["itemN"] = 8,
            ["back"] = -8, ["hair"] = -8, ["crest"] = -8,
        },
        Strike: new(16, 6)
        {
            ["legF"] = -30, ["legN"] = 30, ["torso"] = 16, ["head"] = -12, ["armN"] = -14, ["armF"] = -14, ["itemN"] = 46,
            ["skirt"] = 6, ["sash"] = -10, ["back"] = 26, ["hair"] = 24, ["crest"] = 20,
        },
        Invoke: new(0, -26)
        {
            ["legF"] = -14, ["legN"] = 20, ["torso"] = -8, ["head"] = -8, ["armN"] = -34, ["armF"] = -36, ["itemN"] = 36, ["itemF"] = 36,
            ["skirt"] = 5, ["sash"] = 8, ["back"] = 22, ["hair"] = 26, ["crest"] = 14,
        },
        Hit: new(-10, 2)
        {
            ["legF"] = 6, ["legN"] = -4, ["torso"] = -16, ["head"] = -12, ["armN"] = -22, ["armF"] = 10, ["itemN"] = 14,
            ["skirt"] = -6, ["sash"] = -12, ["back"] = -16, ["hair"] = -18, ["crest"] = -18,
        },
        Dodge: new(-48, -6)
        {
            ["legF"] = -26, ["legN"] = -10, ["torso"] = -14, ["head"] = 10,
            ["skirt"] = -10, ["back"] = -18, ["hair"] = -22, ["crest"] = -20,
        },
        Stun: new(0, 4) { ["torso"] = 10, ["head"] = 18, ["armN"] = 16, ["armF"] = 14, ["itemN"] = 12, ["hair"] = -12, ["crest"] = -10 },
        Weary: new(2, 9)
        {
            ["legF"] = -16, ["legN"] = 14, ["torso"] = 18, ["head"] = 8, ["armN"] = 8, ["armF"] = 6, ["itemN"] = -8,
            ["back"] = -14, ["hair"] = -14, ["crest"] = -6,
        },
        Fallen: new(-8, 50)
        {
            ["hip"] = -62, ["legF"] = 34, ["legN"] = -16, ["torso"] = -14, ["head"] = -20, ["armN"] = -40, ["armF"] = 30, ["itemN"] = -30,
            ["skirt"] = 8, ["back"] = 10, ["hair"] = 20, ["crest"] = 12,
        });

    /// <summary>
    /// One set serves bodies of different make, so it names legs, wings, arms and tails together,
    /// and each figure takes the turns of the bones it has. The wings mirror each other by opposite
    /// signs, as -32 and 32 in Strike; only Hit turns wingN alone and leaves wingF at 0. Here the
    /// hip often turns as well as moves, where a hero's turns only in Fallen. Motion counts tail
    /// and tails as cloth, and brings them 0.08 seconds late: in the attack the wings reach Strike
    /// at 0.26 and the tail at 0.34, still within the hold that lasts until 0.38.
    /// </summary>
    public static Poses Monster { get; } = new(
        Breathe: new(0, 2)
        {
            ["head"] = 2, ["mane"] = 2, ["jaw"] = 4, ["tail"] = 9, ["tails"] = 6, ["arms"] = -4, ["armN"] = 3, ["armF"] = -3,
            ["wingN"] = -13, ["wingF"] = 13, ["wingB"] = -7,
        },
        Step: new(0, -3) { ["legA"] = -16, ["legB"] = 14, ["legF"] = -12, ["legN"] = 12, ["tails"] = 10, ["wingN"] = -20, ["wingF"] = 20 },
        OtherStep: new() { ["legA"] = 14, ["legB"] = -14, ["legF"] = 12, ["legN"] = -12, ["tail"] = 10, ["wingN"] = 8, ["wingF"] = -8 },
        Ready: new(-14, 4) { ["hip"] = -6, ["armN"] = 22, ["armF"] = 16, ["tail"] = -12, ["arms"] = -12, ["wingN"] = 14, ["wingF"] = -14 },
        Strike: new(30, 0)
        {
            ["hip"] = 8, ["jaw"] = 22, ["legA"] = -48, ["armN"] = -70, ["armF"] = -40, ["arms"] = 18, ["tail"] = 20, ["tails"] = 22,
            ["wingN"] = -32, ["wingF"] = 32,
        },
        Invoke: new(0, -22)
        {
            ["hip"] = -12, ["jaw"] = 26, ["legA"] = -34, ["armN"] = -110, ["armF"] = -90, ["wingN"] = 18, ["wingF"] = -18,
        },
        Hit: new(-14, 2) { ["hip"] = -9, ["head"] = -8, ["jaw"] = 10, ["armN"] = -14, ["tail"] = -16, ["tails"] = -16, ["wingN"] = 16 },
        Dodge: new(-48, -8) { ["hip"] = -10, ["legA"] = -24, ["tail"] = -16, ["tails"] = -24, ["wingN"] = 18, ["wingF"] = -18 },
        Stun: new(0, 5) { ["head"] = 10, ["mane"] = 10, ["mask"] = 6, ["tail"] = -20, ["wingN"] = -24, ["wingF"] = 24 },
        Weary: new(0, 9)
        {
            ["hip"] = 5, ["head"] = 12, ["mane"] = 12, ["jaw"] = 22, ["arms"] = 8, ["tail"] = -28, ["wingN"] = -30, ["wingF"] = 30,
        },
        Fallen: new(-8, 44)
        {
            ["hip"] = -28, ["head"] = 16, ["legA"] = -50, ["legB"] = -40, ["armN"] = -30, ["wingN"] = -44, ["wingF"] = 44,
        });

    /// <summary>He is too heavy to be thrown about, and never falls.</summary>
    public static Poses Boss { get; } = new(
        Breathe: new(0, 4) { ["head"] = 2, ["crest"] = 1, ["jaw"] = 4, ["armN"] = 1.5f, ["armF"] = -1.5f },
        Step: new(0, -3) { ["legF"] = -8, ["legN"] = 8 },
        OtherStep: new() { ["legF"] = 8, ["legN"] = -8 },
        Ready: new(-10, -4) { ["hip"] = -4, ["head"] = -6, ["armF"] = -38, ["armN"] = 10 },
        Strike: new(18, 10) { ["hip"] = 4, ["head"] = 4, ["jaw"] = 16, ["armF"] = -8, ["armN"] = -14 },
        Invoke: new(-6, -14) { ["hip"] = -8, ["head"] = -12, ["jaw"] = 22, ["armF"] = -70, ["armN"] = -48, ["legF"] = -18 },
        Hit: new(-4) { ["hip"] = -1.5f, ["head"] = -5, ["jaw"] = 8 },
        Dodge: Pose.Rest,
        Stun: new(0, 6) { ["head"] = 8 },
        Weary: new(0, 10) { ["head"] = 10, ["jaw"] = 12 },
        Fallen: new(0, 40) { ["hip"] = 10, ["head"] = 18 });

    /// <summary>A hero's own way with its weapon: the lance is levelled, the mace comes down, the sabre swings round.</summary>
    public static Poses OfHero(Figure hero) => hero switch
    {
        Figure.Lancer => Hero with { Ready = Hero.Ready.But(("itemN", 44)), Strike = Hero.Strike.But(("itemN", 71)) },
        Figure.Guard => Hero with
        {
            Ready = Hero.Ready.But(("armF", -44), ("itemF", 4)),
            Strike = Hero.Strike.But(("armF", -8), ("itemF", 96), ("armN", 50), ("itemN", 0)),
        },
        Figure.Dancer => Hero with
        {
            Ready = Hero.Ready.But(("armN", 40)),
            Strike = Hero.Strike.But(("armN", -128), ("itemN", -14), ("armF", 40), ("itemF", -40)),
        },
        Figure.Archer => Hero with
        {
            Ready = Hero.Ready.But(("torso", -6), ("armF", 4), ("armN", 6)),
            Strike = Hero.Strike.But(("torso", 4), ("head", -4), ("armF", -4), ("armN", 18)),
        },
        _ => Hero,
    };
}
