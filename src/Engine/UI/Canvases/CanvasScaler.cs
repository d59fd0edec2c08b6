using System.Numerics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Scales the root canvas on its object with the screen, so that a layout made for one resolution fits all.</summary>
public sealed class CanvasScaler : Component
{
    [Authored]
    public Vector2 ReferenceResolution { get; set => Change(ref field, Vector2.Max(value, Vector2.One)); } = new(1334, 750);

    /// <summary>From 0, which keeps the canvas as wide as the reference, to 1, which keeps it as high.</summary>
    [Authored]
    public float Match { get; set => Change(ref field, Math.Clamp(value, 0, 1)); }

    public override void Enabled() => FitCanvas();

    public override void Disabled() => FitCanvas();

    internal float FactorFor(Vector2 pixels)
    {
        Vector2 ratio = pixels / ReferenceResolution;
        return MathF.Pow(ratio.X, 1 - Match) * MathF.Pow(ratio.Y, Match);
    }

    private void Change<T>(ref T place, T value)
    {
        place = value;
        FitCanvas();
    }

    private void FitCanvas() => Owner?.Get<Canvas>()?.Fit();
}
