using System.Numerics;
using Engine.Scene;
using Engine.UI;

/// <summary>A list of equal cells in the scroll view beside it. Only those in sight exist, and they are used in turn.</summary>
public sealed class UICircularScrollView : Component
{
    /// <summary>The template: an inactive child of the content, with anchor and pivot at the upper left.</summary>
    public RectTransform cell = null!;
    public float spacing;

    private readonly List<(RectTransform Area, int Index)> _ring = [];
    private ScrollView? _view;
    private Action<SceneObject, int>? _fill;
    private int _count;

    private int Axis => _view!.Vertical ? 1 : 0;

    private float Pitch => cell.Size[Axis] + spacing;

    private Vector2 Onward => Axis == 1 ? -Vector2.UnitY : Vector2.UnitX;

    /// <param name="fill">Gets a cell whenever it comes to show another index.</param>
    public void Init(Action<SceneObject, int> fill)
    {
        _view = this.Get<ScrollView>();
        _fill = fill;
    }

    public void ShowList(int count)
    {
        _count = count;
        RectTransform content = _view!.Content!;
        content.SizeDelta = content.SizeDelta.WithElement(Axis, Math.Max(0, count * Pitch - spacing));
        for (int i = 0; i < _ring.Count; i++)
            _ring[i] = (_ring[i].Area, -1);
        EachFrame();
    }

    public override void EachFrame()
    {
        if (_view is null)
            return;

        while (_ring.Count <= Math.Ceiling(((RectTransform)Transform).Size[Axis] / Pitch))
            _ring.Add((Copy(cell, cell.Parent), -1));

        int first = Math.Max(0, (int)(-Vector2.Dot(_view.Content!.AnchoredPosition, Onward) / Pitch));
        for (int index = first; index < first + _ring.Count; index++)
        {
            (RectTransform area, int shown) = _ring[index % _ring.Count];
            area.Owner.Active = index < _count;
            if (shown == index || index >= _count)
                continue;

            _ring[index % _ring.Count] = (area, index);
            area.AnchoredPosition = Onward * index * Pitch;
            _fill?.Invoke(area.Owner, index);
        }
    }
}
