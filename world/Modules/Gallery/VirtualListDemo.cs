/// <summary>Fills a virtual list with sayings that unfold, and shows the placeholders.</summary>
public sealed class VirtualListDemo : ScriptComponent
{
    private static readonly string[] Sayings =
    [
        "The tide stands in no line.",
        "A lamp that is carried lights two roads: the one ahead, and the one that others follow.",
        "Ask the ferryman.",
        "Who counts the peaches before the third thousand years will count them again.",
    ];

    public VirtualList List = null!;
    public NoMessageWrapper[] Placeholders = [];

    /// <summary>
    /// Holds indices, not rows, because a row object can be handed out again for another index.
    /// </summary>
    private readonly HashSet<int> _unfolded = [];

    public override void OnStart()
    {
        // Set before Rebuild, so that Fill is there when the list asks for its first rows.
        List.OnRequestItem = Fill;
        List.Rebuild(200);
        foreach (NoMessageWrapper placeholder in Placeholders)
        {
            // The first activation creates it, whereupon it hides itself.
            placeholder.Owner.Active = true;
            placeholder.Owner.Active = true;
        }
    }

    public void Add() => List.AddItems(50);

    private void Fill(VirtualListItem row)
    {
        Text label = row.sceneObject.GetBelow<Text>()!;
        string more = _unfolded.Contains(row.Index) ? "\n<color=#8EDDB9>So it is said at Amber Ferry.</color>" : "";
        // The sayings repeat: index 5 shows as number 6 with the second saying.
        label.Content = $"<color=#FFDD94><b>{row.Index + 1}</b></color>  {Sayings[row.Index % Sayings.Length]}{more}";
        // For a label that stretches with its row, SizeDelta.Y is minus the margins, so
        // subtracting it adds them: a text 60 high with margins of 20 makes a row of 80.
        row.rectTransform.SizeDelta = row.rectTransform.SizeDelta with { Y = label.PreferredHeight - label.RectTransform.SizeDelta.Y };

        Signal clicked = row.sceneObject.Get<Button>()!.Clicked;
        // Fill runs repeatedly on the same row. Without this the handlers would pile up, and two
        // of them would unfold and fold again in one click.
        clicked.RemoveAll();
        clicked.Add(() => Unfold(row));
    }

    private void Unfold(VirtualListItem row)
    {
        // Toggles the index: it is added if absent and removed if present.
        _unfolded.SymmetricExceptWith([row.Index]);
        // The row gets its new height first, and only then is the list told that its size has
        // changed.
        Fill(row);
        List.NotifyItemSizeChanged(row.Index);
    }
}
