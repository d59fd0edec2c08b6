using Engine.Skeletons;
using Engine.Tweening;
using Velquin.Content.Figures;

namespace Velquin.Content.Effects;

/// <summary>
/// An effect made of the sprites of one sheet in "Art/Effects", as a skeleton with one animation. Its units are those of the art: a figure
/// is 200 high, y points down and turns run with the clock. Its times are seconds at a battle's normal speed.
/// </summary>
[Helper]
internal sealed class SkeletalEffect(string sheet)
{
    public const string Build = "effect";
    private const string Root = "root";

    private readonly SkeletonData _sheet = Catalog.Rigs.FirstOrDefault(rig => rig.Build == Build && Path.GetFileName(rig.Path) == sheet)
        ?.Skeleton ?? throw new ContentException($"there is no sheet of effects \"{sheet}\"");

    private readonly List<EffectSprite> _sprites = [];
    private readonly List<(float Time, string Name)> _events = [];

    /// <summary>Builds the template around the skeleton.</summary>
    private Action<RectTransform, SkeletonData> _build = (root, skeleton) => Show(skeleton, root);

    /// <summary>Seconds of a skeleton or a timeline in one second at normal speed.</summary>
    public static float Pace => BattleDataSystemUtils.BattleX1Speed;

    /// <summary>When the first sprite appears, which is where the animation begins.</summary>
    public float From => _sprites.Min(sprite => sprite.From);

    public float To => _sprites.Max(sprite => sprite.To);

    /// <summary>A sprite that is there between two times, in front of those added before it.</summary>
    public EffectSprite Add(string picture, float from, float to, float x = 0, float y = 0, float size = 1)
    {
        if (!_sheet.Slots.Exists(slot => slot.Name == picture))
            throw new ContentException($"the sheet \"{sheet}\" has no sprite \"{picture}\"");

        _sprites.Add(new EffectSprite(picture, from, to, new Vector2(x, y), size));
        return _sprites[^1];
    }

    /// <summary>The star of a hit.</summary>
    public EffectSprite Flash(string picture, float at, float x = 0, float y = 0, float size = 1) =>
        Add(picture, at, at + 0.2f, x, y, size).Opens(Opening.Pop, 0.06f).Fades(0.1f).Spins(18);

    /// <summary>Small sprites that fly apart and fall.</summary>
    /// <param name="towards">The middle of their directions in degrees; 0 is forwards, -90 upwards.</param>
    public void Scatter(string picture, int count, float at, float x, float y, float reach, float towards = -90, float spread = 150)
    {
        var chance = new Random(count + _sprites.Count);
        for (int i = 0; i < count; i++)
        {
            float degrees = towards + spread * ((i + chance.NextSingle()) / count - 0.5f);
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(degrees));
            float length = reach * (0.6f + 0.4f * chance.NextSingle());
            Add(picture, at, at + 0.35f + 0.15f * chance.NextSingle(), x, y, 0.6f + 0.4f * chance.NextSingle())
                .Turned(degrees).Flies(cosine * length, sine * length, Ease.OutCubic).Flies(0, 40, Ease.InQuad)
                .Opens(Opening.Pop, 0.06f).Fades(0.18f);
        }
    }

    /// <summary>Throws the warrior on whom the effect plays into the air. An effect underfoot, or at no warrior, throws nobody.</summary>
    public void Throws(float height, float from, float to)
    {
        if (from < From || to > To)
            throw new ContentException("a warrior can be in the air only while the effect has a sprite to show");

        _build = (root, skeleton) =>
        {
            var knockUp = root.Add<KnockUp>();
            knockUp.effect = Show(skeleton, root);
            knockUp.height = height * FigureBuilder.Magnification;
            knockUp.leaves = TimeOf(from);
            knockUp.lands = TimeOf(to);
        };
    }

    /// <summary>The origin of this effect at a defender travels there from the attacker.</summary>
    public void Travels(float from, float to) => _build = (root, skeleton) =>
    {
        Flight flight = FlightOf(skeleton, root);
        flight.leaves = TimeOf(from);
        flight.lands = TimeOf(to);
    };

    /// <summary>This effect at a defender is drawn for an attacker so far to the left, and is stretched to reach the real one.</summary>
    public void Spans(float distance) => _build = (root, skeleton) =>
        FlightOf(skeleton, root).span = distance * FigureBuilder.Magnification;

    /// <summary>An event for whoever listens to the skeleton's player.</summary>
    public void Raises(string name, float at) => _events.Add((at, name));

    /// <summary>Adds the template, and its skeleton beside it. The animation has the name of the template.</summary>
    public void SaveAs(string path)
    {
        SkeletonData skeleton = Catalog.Add($"{path}-skeleton", Joined((Path.GetFileName(path), this)));
        Catalog.AddTemplate(path, root => _build(root, skeleton));
    }

    /// <summary>Makes the object show the skeleton, around its pivot.</summary>
    public static SkeletonGraphic Show(SkeletonData? skeleton, RectTransform item)
    {
        var graphic = item.Sized(0, 0).Add<SkeletonGraphic>();
        graphic.Data = skeleton;
        graphic.TakesPointer = false;
        return graphic;
    }

    /// <summary>One skeleton with an animation for each of the effects, which are all of one sheet.</summary>
    public static SkeletonData Joined(params (string Animation, SkeletalEffect Effect)[] effects)
    {
        var skeleton = new SkeletonData
        {
            Picture = effects[0].Effect._sheet.Picture,
            Bones = [new() { Name = Root, Scale = new Vector2(FigureBuilder.Magnification) }],
            Skins = [new() { Name = "default" }],
        };
        foreach (var (animation, effect) in effects)
            effect.AddTo(skeleton, animation);
        return skeleton;
    }

    private static Flight FlightOf(SkeletonData skeleton, RectTransform root) =>
        root.Sized(0, 0).Add<Flight>().With(flight => flight.effect = Show(skeleton, root.Child("Effect").Scaled(0)));

    private float TimeOf(float seconds) => (seconds - From) * Pace;

    private void AddTo(SkeletonData skeleton, string animationName)
    {
        var animation = new SkeletonAnimation { Name = animationName, Length = TimeOf(To) };
        foreach (var (time, name) in _events)
            animation.Events.Add(new() { Time = TimeOf(time), Name = name });
        skeleton.Animations.Add(animation);
        foreach (EffectSprite sprite in _sprites)
        {
            string name = $"{skeleton.Slots.Count}";
            var cutOut = _sheet.Skins[0].Attachments.Single(attachment => attachment.Name == sprite.Picture);
            skeleton.Bones.Add(new() { Name = name, Parent = Root });
            skeleton.Slots.Add(new() { Name = name, Bone = name });
            skeleton.Skins[0].Attachments.Add(new() { Slot = name, Name = name, Region = cutOut.Region, Area = cutOut.Area });
            new KeyFrameReducer(sprite, From).AddTo(animation, name);
        }
    }
}
