using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>Scrolls the picture of the image beside it, by an offset that grows in a vector of its material.</summary>
public sealed class UISimpleUvAnimation : Component
{
    [Authored]
    internal string _vectorName = "_UvSpeed";

    /// <summary>Widths and heights of the picture a second.</summary>
    [Authored]
    internal float _uSpeed, _vSpeed;

    private Image? _targetGraphic;
    private float _uOffset, _vOffset;

    /// <summary>Not the component's own flag, which is <see cref="Component.IsEnabled"/>.</summary>
    [Authored("_enabled")]
    public new bool Enabled { get; set; } = true;

    public override void Created() => _targetGraphic = this.Get<Image>();

    public override void EachFrame()
    {
        if (!Enabled || _targetGraphic.LiveMaterial() is not { } material)
            return;

        _uOffset += GameClock.Step * _uSpeed;
        _vOffset += GameClock.Step * _vSpeed;
        material.SetVector(_vectorName, new Vector4(_uOffset, _vOffset, 0, 0));
    }

    public void Reset() => (_uOffset, _vOffset) = (0, 0);
}
