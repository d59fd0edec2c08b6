using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Keeps the dissolving material of the graphic beside it at two numbers that clips can move.</summary>
public sealed class UIDissolveEffectAssistant : Component
{
    private static readonly PropertyId Dissolve = "_Dissolve", FadeOutWidth = "_FadeOutWidth";

    [Authored]
    internal float _Dissolve, _FadeOutWidth;

    private Graphic? _graphic;

    public override void Created() => _graphic = this.Get<Graphic>();

    public override void EachFrame()
    {
        if (_graphic.LiveMaterial() is not { } material)
            return;

        material.SetFloat(Dissolve, _Dissolve);
        material.SetFloat(FadeOutWidth, _FadeOutWidth);
    }
}
