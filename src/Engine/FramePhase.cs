namespace Engine;

/// <summary>The places of a frame at which the engine's areas do their work, in the order in which they come.</summary>
public enum FramePhase
{
    /// <summary>Window events, directly after the main-thread queue.</summary>
    Window,

    /// <summary>Pointer, keys, touches and gestures.</summary>
    Input,

    HostMessages,

    /// <summary>Once for every fixed step, after the <c>FixedStep</c> hooks.</summary>
    Bodies,

    /// <summary>After the <c>FirstFrame</c> hooks and before <c>EachFrame</c>.</summary>
    UiEvents,

    /// <summary>After the routines.</summary>
    Tweens,

    Sequences,
    Animation,
    Skeletons,
    Particles,
    ScrollViews,

    /// <summary>Just before the <c>LateFrame</c> hooks.</summary>
    DebugLabels,

    /// <summary>Up to three times a frame, taking turns with the <c>SizeChanged</c> hooks.</summary>
    Layout,

    Meshes,
    Drawing,

    /// <summary>After the routines that wait for the end of the frame; the finished picture can be read.</summary>
    EndOfFrame,

    /// <summary>After destruction and scene unloads.</summary>
    Audio,

    Present,
}
