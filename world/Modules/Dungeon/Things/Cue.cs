/// <summary>What a <see cref="Prop"/> can answer with a motion that leaves its state as it is.</summary>
public enum Cue
{
    /// <summary>It was tapped, and the walker has come up to it.</summary>
    Touched,

    /// <summary>The walker has stepped next to it.</summary>
    Approached,

    /// <summary>A bolt has reached it.</summary>
    Hit,
    Pushing,
    Boarding,
    Leaving,
}
