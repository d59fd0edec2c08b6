using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>The view of a <see cref="ChatLoopListControll"/>: a row as high as its record says.</summary>
public sealed class CellView : TidalScrollerCellView
{
    public const int SET_ACTION_CLOSURE = 1;

    public Text? someTextText;
    public RectTransform? textRectTransform;

    /// <summary>Its top and bottom are added to a negative <see cref="cellSize"/>.</summary>
    public Insets textBuffer;

    /// <summary>The record's height, which the setter may change.</summary>
    public float cellSize;
    public object? data;

    [ForScripts]
    public int size;

    private Action<CellView>? _setAction;

    /// <summary>The constant above, as a flag.</summary>
    [ForScripts]
    public int CallbackIsILClosure { get; set; }

    public override void Destroying()
    {
        data = null;
        _setAction = null;
    }

    public void SetData(Data record, Action<CellView>? setAction, int index)
    {
        data = record.data;
        cellSize = record.cellSize;
        _setAction = setAction ?? _setAction;
        Guarded.Run(setAction, this, this);
        if (cellSize < 0)
            cellSize += textBuffer.Top + textBuffer.Bottom;

        this.Get<LayoutElement>()?.MinHeight = cellSize;
    }

    public override void RefreshCellView(Action<object?>? backAvtion) => Guarded.Run(_setAction, this, this);

    public IlBehaviourAdapter? GetILObject() => this.Get<IlBehaviourAdapter>();
}
