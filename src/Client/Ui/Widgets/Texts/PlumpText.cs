using System.Numerics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>A thick text: every child holds a copy, each a little lower than the next.</summary>
public sealed class PlumpText : Component
{
    private const float LayersInASize = 13;
    private const float LowestLayerFactor = 1.2f;

    /// <summary>Of the translated text that it shows at creation.</summary>
    public string? key;
    public int fontSize = 36;
    public Anchor anchor = Anchor.MiddleCenter;

    public string? text
    {
        get => Layers.FirstOrDefault()?.Content;
        set
        {
            foreach (Text layer in Layers)
                layer.Content = value ?? "";
        }
    }

    private IEnumerable<Text> Layers =>
        Enumerable.Range(0, Transform.ChildCount).Select(i => Transform.Child(i).Get<Text>()).OfType<Text>();

    public override void Created()
    {
        if (!string.IsNullOrEmpty(key))
            text = Language.GetText(key);
    }

    /// <summary>Sizes and stacks the layers by the settings; for whoever builds the template.</summary>
    public void Arrange()
    {
        Text[] layers = [.. Layers];
        foreach (var (index, layer) in layers.Index())
        {
            float drop = (index == 0 ? LowestLayerFactor : 1) * fontSize / LayersInASize * (layers.Length - 1 - index);
            layer.RectTransform.Pivot = new Vector2(0.5f, 1 - (int)anchor / 3 * 0.5f);
            layer.RectTransform.AnchoredPosition = new Vector2(0, -drop);
            layer.Size = fontSize;
        }
    }
}
