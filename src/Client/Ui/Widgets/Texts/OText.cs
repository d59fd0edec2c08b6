using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>
/// The text of the game's screens. All share one generator, so none may count on finding its own layout there later;
/// effects can make it draw with a material of theirs.
/// </summary>
public class OText : Text
{
    private const int SharedCapacity = 4096;

    private static TextGenerator? s_textGenerator;

    [Authored]
    private StencilMask? _mask;

    [Authored]
    private Material? _overrideMaterial;

    public OText() => DrawGenerator = LayoutGenerator = textGenerator;

    public static TextGenerator textGenerator => s_textGenerator ??= new TextGenerator(SharedCapacity);

    public TextGenerator cachedTextGenerator => DrawGenerator;

    public TextGenerator cachedTextGeneratorForLayout => LayoutGenerator;

    public float preferredWidth => base.PreferredWidth;

    public float preferredHeight => base.PreferredHeight;

    /// <summary>While set, the text is drawn with exactly this, whatever its own material and the modifiers say.</summary>
    public Material? OverrideMaterial
    {
        get => _overrideMaterial;
        set
        {
            _overrideMaterial = value;
            MarkMaterial();
        }
    }

    public Material materialForRendering => _overrideMaterial != null ? _overrideMaterial : base.RenderMaterial;

    public override float PreferredWidth => preferredWidth;

    public override float PreferredHeight => preferredHeight;

    public override Material RenderMaterial => materialForRendering;

    public override void Destroying() => (_mask, _overrideMaterial) = (null, null);

    /// <inheritdoc cref="OImage.SetMask"/>
    public void SetMask(StencilMask? mask) => _mask = mask;

    public void UpdateMask() => SetMask(this.Get<StencilMask>());
}
