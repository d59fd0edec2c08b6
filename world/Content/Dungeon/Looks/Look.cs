using Engine.Animation;

namespace Velquin.Content.Dungeon;

/// <summary>
/// Builds a <see cref="Prop"/>: its pieces as they are in state 0, and a clip for each state that it can enter and each cue that it
/// answers. The end of a state's clip is how it looks in that state.
/// </summary>
[Helper]
internal sealed class Look
{
    /// <summary>How far below the middle of its cell a thing stands.</summary>
    public const float Foot = 12;

    /// <param name="kind">Looks of one kind share their clips.</param>
    public Look(Component parent, string kind)
    {
        Prop = parent.EmptyChild("Prop").Add<Prop>();
        Prop.kind = kind;
        Body = Prop.EmptyChild("Body", 0, Foot);
        Prop.focus = Body;
    }

    public Prop Prop { get; }

    /// <summary>Carries the pieces. Its origin is the thing's foot.</summary>
    public RectTransform Body { get; }

    /// <summary>For what lies on the ground: the origin is the middle of the cell, or that much lower.</summary>
    public RectTransform Lying(float depth = 0) => Body.With(body => body.AnchoredPosition = new Vector2(0, -depth));

    /// <summary>Where sparks arrive and loot sets out, from the foot.</summary>
    public RectTransform Focus(float x, float y) => Body.EmptyChild("Focus", x, y).With(focus => Prop.focus = focus);

    /// <summary>Lets a figure of the thing turn to the walker when he is near.</summary>
    public RectTransform Watching(RectTransform figure) => figure.With(_ => figure.Add<FacesWalker>().tile = Prop.tile!);

    public void OnEntering(int state, Action<ClipBuilder> motion) => AddClip(ref Prop.changes, Prop.NameOf(state), motion);

    public void On(Cue cue, Action<ClipBuilder> motion) => AddClip(ref Prop.cues, Prop.NameOf(cue), motion);

    private void AddClip(ref ClipPlayer? player, string name, Action<ClipBuilder> motion)
    {
        player ??= Prop.Add<ClipPlayer>();
        player.Clips.Add(ClipBuilder.Build($"Dungeon/Things/{name}", Prop, motion));
    }
}
