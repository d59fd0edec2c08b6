using Engine.Animation;
using Engine.Particles;
using Engine.Tweening;

namespace Velquin.Content.Dungeon;

/// <summary>
/// Writes a clip for the objects below a root. Its units are those of the art: y points down, turns run with the clock, and a move counts
/// from where its object was placed. Times are seconds from the clip's start.
/// </summary>
[Helper]
internal sealed class ClipBuilder
{
    private const float CrossFadeSeconds = 0.15f;

    private readonly Transform _root;
    private readonly Clip _clip = new();
    private readonly List<Action> _finishes = [];
    private readonly Dictionary<Component, Track> _visibilities = [];

    private ClipBuilder(Transform root) => _root = root;

    /// <summary>The clip of that path. Only the first to ask writes it, so all who share a path must be built alike.</summary>
    public static Clip Build(string path, Component root, Action<ClipBuilder> write, bool loops = false) => Catalog.GetOrAdd(path, () =>
    {
        var builder = new ClipBuilder(root.Transform);
        write(builder);
        builder._finishes.ForEach(finish => finish());
        builder._clip.Loops = loops;
        return builder._clip;
    });

    public Track X(Component part) => Add<RectTransform>(part, ["AnchoredPosition.X"], zero: part.Area().AnchoredPosition.X);

    public Track Y(Component part) => Add<RectTransform>(part, ["AnchoredPosition.Y"], zero: part.Area().AnchoredPosition.Y, factor: -1);

    public Track Turn(Component part) => Add<Transform>(part, ["LocalEulerAngles.Z"], factor: -1);

    public Track Size(Component part) => Add<Transform>(part, ["LocalScale.X", "LocalScale.Y"], first: 1);

    /// <summary>A negative width mirrors the part.</summary>
    public Track Width(Component part) => Add<Transform>(part, ["LocalScale.X"], first: 1);

    public Track Height(Component part) => Add<Transform>(part, ["LocalScale.Y"], first: 1);

    /// <summary>A share of the alpha that the part was given.</summary>
    public Track Alpha(Graphic part) => Add<Graphic>(part, ["Color.A"], first: 1, factor: part.Color.A);

    public Track Alpha(CanvasGroup part) => Add<CanvasGroup>(part, ["Alpha"], first: 1);

    /// <summary>Shows the part at that time. Until then it is hidden, unless an earlier call says otherwise.</summary>
    public void Show(Component part, float at = 0) => Visibility(part, atFirst: 0).At(at).SnapsTo(1);

    /// <summary>Hides the part at that time. Until then it is seen, unless an earlier call says otherwise.</summary>
    public void Hide(Component part, float at = 0) => Visibility(part, atFirst: 1).At(at).SnapsTo(0);

    public void Swap(Component old, Component next, float at)
    {
        Hide(old, at);
        Show(next, at);
    }

    public void FadeIn(Graphic part, float at, float seconds = CrossFadeSeconds)
    {
        Show(part, at);
        Alpha(part).From(0).At(at).To(1, seconds);
    }

    public void FadeOut(Graphic part, float at, float seconds = CrossFadeSeconds)
    {
        Alpha(part).At(at).To(0, seconds, Ease.InCubic);
        Hide(part, at + seconds);
    }

    public void CrossFade(Graphic old, Graphic next, float at, float seconds = CrossFadeSeconds)
    {
        FadeOut(old, at, seconds);
        FadeIn(next, at, seconds);
    }

    /// <summary>Gives way, and springs back.</summary>
    public void Squash(Component part, float at, float height = 0.92f) =>
        Height(part).At(at).To(height, 0.07f, Ease.OutQuad).To(1, 0.25f, Ease.OutBack);

    public void Burst(ParticleSystem burst, float at)
    {
        Show(burst, at);
        Hide(burst, at + burst.StartLifetime);
    }

    /// <summary>For the clips of a <see cref="Prop"/>.</summary>
    public void Sound(string name, float at = 0) => _clip.Call(at, nameof(Prop.Sound), name);

    /// <summary>For the clips of a <see cref="Prop"/>: its figure plays that animation.</summary>
    public void Perform(string animation, float at = 0) => _clip.Call(at, nameof(Prop.Perform), animation);

    private Track Visibility(Component part, float atFirst)
    {
        if (!_visibilities.ContainsKey(part))
            _visibilities[part] = Add<SceneObject>(part, [nameof(SceneObject.Active)], atFirst);
        return _visibilities[part];
    }

    private Track Add<T>(Component part, string[] members, float first = 0, float zero = 0, float factor = 1) where T : EngineObject
    {
        var track = new Track(first);
        string path = PathTo(part.Transform);
        foreach (string member in members)
            _finishes.Add(() => _clip.Animate<T>(path, member, track.ToCurve(zero, factor)));
        return track;
    }

    private string PathTo(Transform part)
    {
        if (part == _root)
            return "";
        if (part.Parent?.FindChild(part.Name) != part)
            throw new ContentException($"what a clip moves needs a name of its own below the clip's root: \"{part.Name}\"");
        return part.Parent == _root ? part.Name : $"{PathTo(part.Parent)}/{part.Name}";
    }
}
