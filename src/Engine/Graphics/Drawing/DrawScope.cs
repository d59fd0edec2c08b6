namespace Engine.Graphics;

/// <summary>What an object inherits from those above it while the order of drawing is found.</summary>
internal struct DrawScope()
{
    /// <summary>Null outside canvases.</summary>
    public IDrawSpace? Space;

    /// <summary>Under a disabled canvas.</summary>
    public bool HidesGraphics;

    /// <summary>The canvas or renderer within which the queues of materials count.</summary>
    public object? Sorter;

    public SortOrder SortOrder;

    /// <summary>The outermost sorting group, and its place in the hierarchy; <see cref="SortOrder"/> then counts only within it.</summary>
    public (SortOrder SortOrder, int Index)? Group;

    public float Alpha = 1;
    public ClipArea? Clip;
    public int StencilDepth;

    /// <summary>Under a stencil mask all share the mask's queue, or sorting would take them out of it.</summary>
    public int MaskQueue;

    /// <summary>Set by a clip mask for the objects below its own.</summary>
    public ClipArea? ClipBelow;

    /// <summary>Set by the graphic of a stencil mask: its shape, for the objects below its own.</summary>
    public Paint? MaskBelow;

    /// <summary>What takes a sort order of its own is drawn at another time than the masks around it, and so leaves them.</summary>
    public void SortAs(object sorter, SortOrder order)
    {
        Sorter = sorter;
        SortOrder = order;
        Clip = null;
        StencilDepth = 0;
    }
}
