namespace Engine.UI;

/// <summary>The room that a layout group keeps free along its edges.</summary>
[Authored]
public record struct Insets(int Left, int Right, int Top, int Bottom)
{
    public Insets(int all)
        : this(all, all, all, all)
    {
    }

    internal readonly int Before(int axis) => axis == 0 ? Left : Top;

    internal readonly int Total(int axis) => axis == 0 ? Left + Right : Top + Bottom;
}
