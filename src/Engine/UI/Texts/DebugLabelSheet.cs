/*
 * Gathers the debug lines of the live components at each Update and shows them in one text on a
 * canvas of its own. Lines holds the new lines and Shown those last written, so the text is
 * touched only when they differ.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;

namespace Engine.UI;

/// <summary>Writes the lines of the <see cref="Component.DebugLabels"/> hooks over the upper left of the picture.</summary>
internal static class DebugLabelSheet
{
    private static readonly List<string> Lines = [], Shown = [];

    private static Text? _text;

    // Its object exists only while there are lines.
    internal static void Update()
    {
        Lines.Clear();
        LiveComponents.DebugLabels(Lines);
        if (Lines.Count == 0)
        {
            EngineObject.DestroyNow(_text?.Owner.Transform.Root.Owner);
            // Shown keeps its old lines, so it is this null that gets the same lines written again
            // when they return.
            _text = null;
        }
        else if (_text == null || !Lines.SequenceEqual(Shown))
        {
            _text = _text != null ? _text : Create();
            _text.Content = string.Join('\n', Lines);
            Shown.Clear();
            Shown.AddRange(Lines);
        }
    }

    private static Text Create()
    {
        var root = new SceneObject("Debug labels");
        root.KeepAcrossScenes();
        Canvas canvas = root.Add<Canvas>();
        (canvas.SortingLayer, canvas.SortingOrder) = (SortingLayers.Names[^1], int.MaxValue);

        Text text = new SceneObject("Lines").Add<Text>();
        RectTransform rect = text.RectTransform;
        rect.SetParent(root.Transform, keepWorld: false);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = new Vector2(-16);
        // Labels appear as written, since mark-up is on by default.
        text.RichText = false;
        // UiHits passes over it, so the sheet takes no pointer from what lies beneath.
        text.TakesPointer = false;
        text.VerticalOverflow = VerticalOverflow.Overflow;
        text.Owner.Add<OutlineEffect>().Color = Color.Black;
        return text;
    }
}
