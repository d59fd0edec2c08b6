using Engine.Audio;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

namespace Engine;

/// <summary>
/// All that the engine's areas do in a frame, in the order in which they do it. A phase begins with the components that advance in it:
/// bodies, sequences, animators and clips, skeletons, particles and trails, and scroll views, each in the phase of their name.
/// </summary>
internal static class PhaseWork
{
    public static Action[] In(FramePhase phase) => phase switch
    {
        FramePhase.Window => [static () => Window.Current?.TakeEvents()],
        FramePhase.Input => [InputFeed.Advance, Microphone.Collect],
        FramePhase.HostMessages => [HostMessages.DeliverPending],
        FramePhase.UiEvents => [PointerEvents.Dispatch],
        FramePhase.Tweens => [TweenRunner.Step],
        FramePhase.DebugLabels => [DebugLabelSheet.Update],
        FramePhase.Layout => [Canvas.FitAll, Selectable.FollowMoves, LayoutQueue.Flush],
        FramePhase.Meshes => [Picture.Prepare],
        FramePhase.Drawing => [Picture.DrawFrame],
        FramePhase.EndOfFrame => [Picture.SaveIfWanted],
        FramePhase.Audio => [SoundSource.AdvanceAll],
        FramePhase.Present => [Picture.Present, Preferences.SaveIfDue],
        _ => [],
    };
}
