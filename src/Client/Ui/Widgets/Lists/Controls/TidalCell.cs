using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>The view of a <see cref="TidalLoopListControl"/>: it holds an item and lets that item's setter fill it.</summary>
public sealed class TidalCell : TidalScrollerCellView
{
    public const int SET_ACTION_CLOSURE = 1, BACK_ACTION_CLOSURE = 2;

    public object? data;

    [ForScripts]
    public bool isAnimator;

    private Action<TidalCell>? _setAction;
    private Action<object?>? backAvtion;

    /// <summary>The constants above, as flags.</summary>
    [ForScripts]
    public int CallbackIsILClosure { get; set; }

    public override void Destroying()
    {
        data = null;
        _setAction = null;
        backAvtion = null;
    }

    /// <summary>Without a setter nothing is drawn, and the last one is kept.</summary>
    public void SetData(object? item, Action<TidalCell>? setAction)
    {
        Transform.LocalScale = Vector3.One;
        data = item;
        _setAction = setAction ?? _setAction;
        Guarded.Run(setAction, this, this);
    }

    public override void RefreshCellView(Action<object?>? backAvtion)
    {
        this.backAvtion = backAvtion ?? this.backAvtion;
        Guarded.Run(_setAction, this, this);
    }

    /// <summary>Once its <see cref="data"/> has been cleared, asks the scroller to remove it.</summary>
    public void RemoveData()
    {
        if (data is null)
            backAvtion?.Invoke(this);
    }

    public void SetMinHeight(float cellSize)
    {
        IsSizedByScroller = false;
        this.GetOrAdd<LayoutElement>().MinHeight = cellSize;
    }

    public IlBehaviourAdapter? GetILObject() => this.Get<IlBehaviourAdapter>();
}
