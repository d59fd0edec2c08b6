namespace Engine.Scene;

/// <summary>The hooks of <see cref="Component"/>, each under the name of its method.</summary>
[Flags]
internal enum Hooks
{
    Created = 1 << 0,
    Enabled = 1 << 1,
    FirstFrame = 1 << 2,
    FixedStep = 1 << 3,
    EachFrame = 1 << 4,
    LateFrame = 1 << 5,
    SizeChanged = 1 << 6,
    Disabled = 1 << 7,
    Destroying = 1 << 8,
    AppPaused = 1 << 9,
    AppFocus = 1 << 10,
    AppQuitting = 1 << 11,
    BeforeCamera = 1 << 12,
    AfterCamera = 1 << 13,
    DebugLabels = 1 << 14,
    Discarded = 1 << 15,
}
