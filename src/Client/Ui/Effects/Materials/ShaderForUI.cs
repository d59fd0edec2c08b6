/*
 * Builds a new material for the chosen effect on the first frame and on each later Init, and puts
 * it on the graphic. ShaderOf picks the shader, either the assigned one or one found by name, and
 * WriteSettings copies the effect's public fields into the material. TypeGetShader alone rewrites
 * the settings of the material in use without replacing it.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Gives the graphic beside it a material with one of seven effects. Changed settings show after another <see cref="Init"/>.
/// </summary>
public sealed class ShaderForUI : Component
{
    public EffectType MyEffectType;

    /// <summary>Null takes the client's own shader for that effect.</summary>
    public Shader? OutLine, Gray, Dissolve, Blur, Usual, Reverse, ImageFlash;

    /// <summary>
    /// The prefix of a field names its effect; the fields of effects other than the chosen one are
    /// ignored.
    /// </summary>
    public Color OutLine_Color = Color.White;
    public Color OutLine_LineColor = Color.White;
    public float OutLine_Size;
    public float Gray_Offset;
    public Texture? Dissolve_Noise;
    public float Dissolve_Rate;
    public float Blur_Size;
    public Vector2 Blur_Direction;
    public Texture? ImageFlash_Tex;
    public Color ImageFlash_Color;
    public float ImageFlash_Factor;
    public float ImageFlash_SpeedX, ImageFlash_SpeedY;

    private Graphic? _graphic;

    /// <summary>"Usual" draws plainly, "Reverse" the negative.</summary>
    public enum EffectType
    {
        OutLine,
        Gray,
        Dissolve,
        Blur,
        Usual,
        Reverse,
        ImageFlash,
    }

    public override void FirstFrame() => Init();

    public void Init()
    {
        _graphic = this.Get<Graphic>();
        if (_graphic == null)
            return;

        _graphic.Material = new Material(ShaderOf(MyEffectType));
        // Called for what it writes, not for the shader it returns. It has to follow the
        // assignment above, or the settings would go into the material drawn with before.
        TypeGetShader(MyEffectType);

        // So that the effects keep to the sprite's own part of an atlas.
        if (_graphic is Image { ActiveSprite: { } sprite })
            _graphic.Material!.SetVector(UiShaders.AtlasUv, sprite.OuterUv);
    }

    /// <summary>Also writes the effect's settings into the material that the graphic draws with.</summary>
    public Shader? TypeGetShader(EffectType effect)
    {
        // Before the first Init there is no graphic, so only the shader is returned.
        if (_graphic != null)
            WriteSettings(effect, _graphic.RenderMaterial);
        return ShaderOf(effect);
    }

    /// <summary>
    /// The last fallback covers all cases: with Blur unset, the name sought is
    /// UiShaders.ImageEffect followed by "Blur". The enum's member names are thus part of the
    /// shader names, and renaming one breaks its lookup. Usual tries Shader.Default first.
    /// </summary>
    private Shader? ShaderOf(EffectType effect) => effect switch
    {
        EffectType.OutLine => OutLine,
        EffectType.Gray => Gray,
        EffectType.Dissolve => Dissolve,
        EffectType.Blur => Blur,
        EffectType.Usual => Usual ?? Shader.Default,
        EffectType.Reverse => Reverse,
        EffectType.ImageFlash => ImageFlash,
        _ => null,
    } ?? Shader.Find(UiShaders.ImageEffect + effect);

    private void WriteSettings(EffectType effect, Material material)
    {
        // Usual and Reverse have no settings, so nothing is written for them.
        switch (effect)
        {
            case EffectType.OutLine:
                material.SetColor("_MainColor", OutLine_Color);
                material.SetColor("_OutlineLineColor", OutLine_LineColor);
                material.SetFloat("_OutlineFactor", OutLine_Size);
                break;
            case EffectType.Gray:
                material.SetFloat("_MainColor", Gray_Offset);
                break;
            case EffectType.Dissolve:
                material.SetTexture("_DissolveNoise", Dissolve_Noise);
                material.SetFloat("_DissolveRate", Dissolve_Rate);
                break;
            case EffectType.Blur:
                material.SetFloat("_BlurSize", Blur_Size);
                // The vector has four parts, so the direction fills the first two and the rest are
                // 0.
                material.SetVector("_BlurDir", new Vector4(Blur_Direction, 0, 0));
                break;
            case EffectType.ImageFlash:
                material.SetTexture("_FlashTex", ImageFlash_Tex);
                material.SetColor("_FlashColor", ImageFlash_Color);
                material.SetFloat("_FlashFactor", ImageFlash_Factor);
                material.SetFloat("_FlashSpeedX", ImageFlash_SpeedX);
                material.SetFloat("_FlashSpeedY", ImageFlash_SpeedY);
                break;
        }
    }
}
