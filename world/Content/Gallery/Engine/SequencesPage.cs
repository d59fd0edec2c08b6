/*
 * Draws a timeline of cues in three lanes, with the figures they move on a stage above. Page
 * passes SequencesDemo each cue's figure, motion, frames and bar, and the playhead; Bar turns
 * frames into places on the card. A lane number picks the actor, its place on the stage and its
 * strip, so these must keep the same order.
 */
namespace Velquin.Content.Gallery;

/// <summary>A line of frames with events on it, and the figures that they move.</summary>
internal static class SequencesPage
{
    /// <summary>
    /// A frame is 3 units wide, so 240 frames make a line of 720. The card's title states that
    /// count as plain text and does not follow the constant.
    /// </summary>
    private const float UnitsPerFrame = 3, Left = 28, LineWidth = SequencesDemo.Frames * UnitsPerFrame;
    private const float FirstLane = 20, LaneHeight = 56, LaneStep = 68, CueHeight = 32;

    private static readonly Figure[] Actors = [Figure.Lancer, Figure.Archer, Figure.Tiger];

    /// <summary>
    /// Lane indexes Actors. Entries are sorted by their first frame, and no two in one lane
    /// overlap. Each hit or stun lies within another lane's attack or skill: the hit at 24 to 46
    /// falls inside the attack at 10 to 50.
    /// </summary>
    private static readonly (int Lane, string Motion, int From, int To)[] Cues =
    [
        (0, "attack", 10, 50), (2, "hit", 24, 46), (1, "skill_1", 60, 120), (2, "hit", 76, 96), (2, "hit", 98, 118),
        (2, "attack", 126, 166), (0, "hit", 140, 162), (0, "skill_2", 168, 236), (2, "stun", 206, 236),
    ];

    [Page(Chapter.Engine, "Sequences", "Events lie on a line of frames. At any speed each triggers once, in its order, and finishes.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<SequencesDemo>();
        var stage = page.Card("What they move", 0, 0, columns: 3);
        var actors = Actors.Select((figure, lane) => stage.Actor($"{figure}", figure, 0.85f, facesLeft: lane == 2)
            .Around(lane switch { 0 => 340, 1 => 170, _ => 580 }, 216).Find<Engine.Skeletons.SkeletonGraphic>("Skeleton")).ToArray();

        var lanes = page.Card("240 frames", 0, 1, columns: 3);
        for (int lane = 0; lane < Actors.Length; lane++)
            lanes.Inset("Lane").At(Left - 8, FirstLane + lane * LaneStep, LineWidth + 16, LaneHeight);
        demo.Cues = [.. Cues.Select(cue => new SequencesDemo.Cue
        {
            Figure = actors[cue.Lane],
            Motion = cue.Motion,
            From = cue.From,
            To = cue.To,
            Bar = Bar(lanes, cue.Lane, cue.Motion, cue.From, cue.To),
        })];
        // The parent begins at Left and is exactly as wide as the line, so the playhead's place
        // can be measured from frame 0 without an offset.
        demo.Playhead = lanes.Child("Line").At(Left, 8, LineWidth, 216).Stripe("Playhead", Palette.Lamp).Area();

        var knobs = page.Knobs();
        knobs.Dial("Speed", 0, 8, 1).Drives(player => player.Speed, demo);
        knobs.Push("Stop").Calls(demo, nameof(demo.Stop));
        knobs.Push("Go on", ButtonKind.Lit).Calls(demo, nameof(demo.Play));
    }

    private static Image Bar(RectTransform lanes, int lane, string motion, int from, int to)
    {
        // Centres the bar in its lane. For lane 2 the top is 20 + 136 + 12 = 168; frames 24 to 46
        // start at 28 + 72 = 100 and are 66 wide.
        float top = FirstLane + lane * LaneStep + (LaneHeight - CueHeight) / 2;
        return lanes.Tag("Cue", motion, Palette.Line, 0).At(Left + from * UnitsPerFrame, top, (to - from) * UnitsPerFrame, CueHeight);
    }
}
