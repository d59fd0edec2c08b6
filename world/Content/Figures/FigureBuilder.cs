using Engine.Skeletons;

namespace Velquin.Content.Figures;

/// <summary>Makes a skeleton of every figure in the art, with the animations that screens and battles ask for, and its model.</summary>
[Helper]
internal static class FigureBuilder
{
    /// <summary>Canvas units of a skeleton for one unit of the art; the scales in the battle tables count on it.</summary>
    public const float Magnification = 1.7f;

    /// <summary>A figure enters from so high, in units of the art, and lands after so many of its own seconds.</summary>
    public const float EntryHeight = 220, EntrySeconds = 0.6f;

    /// <summary>The boss is drawn so much larger, and stands back from his place, so that whoever runs up to it stops before him.</summary>
    private const float BossSize = 1.35f;

    /// <summary>The tint of a hit. It multiplies, so a deeper red would turn the dark monsters black.</summary>
    private static readonly Color Flush = Color.FromRgb(0xFFB8A4);

    private static readonly Vector2 BossFromHisPlace = new(-560, -190);

    public static Figure[] OfCommonSize => Array.FindAll(Enum.GetValues<Figure>(), figure => figure != Figure.Boss);

    public static SkeletonData SkeletonOf(Figure figure) => Catalog.Get<SkeletonData>(SkeletonPath(figure));

    /// <summary>The seconds of an animation, which are the same for every figure; null for one that they lack.</summary>
    public static float? LengthOf(string animation) =>
        Animations(new SkeletonData(), Poses.Hero).Find(known => known.Name == animation)?.Length;

    private static string SkeletonPath(Figure figure) => $"Heros/{(int)figure}/{(int)figure}SkeletonData";

    [Assets]
    private static void Add()
    {
        foreach (var rig in Catalog.Rigs.Where(rig => rig.Build != Effects.SkeletalEffect.Build))
        {
            if (!Enum.TryParse(Path.GetFileName(rig.Path), ignoreCase: true, out Figure figure))
                throw new ContentException($"{rig.Path} needs a number in {nameof(Figure)}");

            var skeleton = rig.Skeleton;
            skeleton.Bones[0].Scale = new Vector2(Magnification * (figure == Figure.Boss ? BossSize : 1));
            skeleton.Bones[0].Position = figure == Figure.Boss ? BossFromHisPlace : Vector2.Zero;
            skeleton.Animations = Animations(skeleton, rig.Build switch
            {
                "hero" => Poses.OfHero(figure),
                "monster" => Poses.Monster,
                "boss" => Poses.Boss,
                _ => throw new ContentException($"{rig.Path}: there are no poses for data-rig=\"{rig.Build}\""),
            });
            Catalog.Add(SkeletonPath(figure), skeleton);
            Catalog.AddTemplate($"Heros/{(int)figure}/model", root => Model(root, figure));
        }
    }

    private static void Model(RectTransform root, Figure figure)
    {
        root.AddSoundsOf(figure);
        var animation = root.Sized(0, 0).Skeleton("animation", figure);
        foreach (var (name, x, y) in PointsOf(figure))
            animation.EmptyChild(name).On(Anchor.MiddleCenter, x * Magnification, y * Magnification);
        animation.Child("bound").Sized(110 * Magnification, 220 * Magnification).On(Anchor.MiddleCenter, 0, -110 * Magnification);
    }

    /// <summary>Where effects and bars attach to a model, in units of the art.</summary>
    private static (string Name, float X, float Y)[] PointsOf(Figure figure)
    {
        float height = figure switch
        {
            Figure.Tiger => 172,
            Figure.Archer or Figure.Ferry or Figure.Wisp => 246,
            Figure.Healer => 258,
            Figure.Giant or Figure.Boss => 290,
            _ => 230,
        };
        return [("down", 0, 0), ("center", 0, -100), ("top", 0, -height), ("front", 60, -100), ("behind", -60, -100)];
    }

    private static List<SkeletonAnimation> Animations(SkeletonData figure, Poses poses)
    {
        var rest = Pose.Rest;
        Color unseen = Color.White.WithAlpha(0);
        string sound = BattleDataSystemUtils.RoleSoundEventName;
        Motion From(Pose pose) => new(figure, pose);
        return
        [
            From(rest).To(poses.Breathe, 1.2f).To(rest, 1.2f).Named(RoleActionAniNames.IDLE),
            From(poses.Step).To(poses.OtherStep, 0.34f).To(poses.Step, 0.34f).Named(RoleActionAniNames.WALK),
            From(rest).To(poses.Step, 0.16f).To(poses.OtherStep, 0.2f).To(rest, 0.14f).Named("jump"),
            From(rest).To(poses.Ready, 0.18f).Raising(sound).To(poses.Strike, 0.08f).Hold(0.12f).To(rest, 0.45f)
                .Named(RoleActionAniNames.ATTACK),
            From(rest).To(poses.Ready, 0.2f).To(poses.Invoke, 0.28f).Hold(0.8f).To(rest, 0.34f).Named(FigureAnimations.Invoke),
            From(rest).To(poses.Hit, 0.1f).To(rest, 0.25f)
                .Tinted((0, Flush), (0.06f, Flush), (0.2f, Color.White)).Named(RoleActionAniNames.HIT),
            From(rest).To(poses.Weary, 0.25f).To(poses.Stun, 0.4f).To(poses.Weary, 0.4f).To(poses.Stun, 0.4f).To(poses.Weary, 0.4f)
                .To(rest, 0.7f).Named(RoleActionAniNames.HURT),
            From(poses.Stun).To(poses.Breathe, 0.9f).To(poses.Stun, 0.5f).Named(RoleActionAniNames.STUN),
            From(rest).To(poses.Ready, 0.12f).Hold(0.35f).To(rest, 0.25f).Named(RoleActionAniNames.HELPDEFEND),
            From(rest).To(poses.Ready, 0.18f).To(poses.Strike, 0.08f).Hold(0.08f)
                .To(poses.Ready, 0.16f).To(poses.Strike, 0.08f).Hold(0.14f).To(rest, 0.3f).Named(RoleActionAniNames.SKILL_1),
            From(rest).To(poses.Ready, 0.22f).Raising(sound).To(poses.Invoke, 0.26f).Hold(0.42f)
                .To(poses.Strike, 0.1f).Hold(0.2f).To(rest, 0.34f).Named(RoleActionAniNames.SKILL_2),
            From(poses.Step).To(rest, EntrySeconds).To(poses.Breathe, 0.08f).To(rest, 0.2f)
                .Raised(Lowering(EntryHeight * Magnification)).Tinted((0, unseen), (0.12f, Color.White))
                .Named(RoleActionAniNames.APPEAR),
            From(rest).To(poses.Fallen, 0.5f).Hold(0.4f)
                .Raised(Curve.Through((0.5f, 0), (0.9f, -24 * Magnification)))
                .Tinted((0, Color.White), (0.5f, Palette.Line), (0.9f, Palette.Line.WithAlpha(0))).Named(RoleActionAniNames.DIE),
            From(rest).To(poses.Dodge, 0.15f).Hold(0.12f).To(rest, 0.3f).Named(FigureAnimations.Dodge),
            From(rest).To(poses.Ready, 0.08f).Hold(0.6f).Tinted((0, Color.White), (0.08f, unseen)).Named(FigureAnimations.Vanish),
            From(poses.Ready).To(rest, 0.1f).Tinted((0, unseen), (0.1f, Color.White)).Named(FigureAnimations.Reappear),
            From(rest).Without("legF", "legN").Named(FigureAnimations.Legless),
            From(rest).Hold(0.68f).Folded(Curve.Through((0, 0), (0.5f, 1.06f), (0.68f, 1))).Named(FigureAnimations.Unfold),
        ];
    }

    /// <summary>Quickly at first, and softly at the end.</summary>
    private static Curve Lowering(float height) =>
        new(new CurveKey(0, height, 0, -2 * height / EntrySeconds), new CurveKey(EntrySeconds, 0));
}
