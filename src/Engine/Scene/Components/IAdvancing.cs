namespace Engine.Scene;

/// <summary>An engine component that moves on in a phase of every frame while it is live, whatever derived classes override.</summary>
internal interface IAdvancing
{
    FramePhase Phase { get; }

    void Advance();
}
