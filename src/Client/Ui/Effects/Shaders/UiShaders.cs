using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>The names of the client's own shaders, which lie in this folder, and the grey switch that they share.</summary>
public static class UiShaders
{
    /// <summary>Grey by <see cref="Colorful"/>, or by <see cref="GreyKeyword"/> whatever that says.</summary>
    public const string Grey = "UI/Grey";
    public const string DefaultAlpha = "UI/DefaultAlpha";
    public const string CombinedVertical = "AlphaSplit/UI/AlphaCombinedImageVertical";
    public const string CombinedHorizontal = "AlphaSplit/UI/AlphaCombinedImageHorizontal";
    public const string Circle = "Custom/UIVectorCircleImage";
    public const string RoundHead = "UI/RoundHead";
    public const string SoftGlow = "UI/UIDefaultSoftGlow";
    public const string CenterGlow = "Custom/UISolidColorWithCenterRadialGradientOverlay";
    public const string AdditiveMask = "Custom/UIAdditiveMask";
    public const string GaussianBlur = "Custom/UIGaussianBlur";
    public const string Crush = "Custom/UICrushImage";
    public const string Polar = "Custom/UIPolarImage";
    public const string Hollow = "Custom/UIHollow";
    public const string Layer = "Custom/UILayerEffect";
    public const string Dissolve = "Custom/UIDissolve";
    public const string Scrolling = "Custom/UIScrolling";
    public const string Scenery = "Custom/Scenery";
    public const string TypeWriter = "UI/TypeWriter";
    public const string BlackEye = "UI/BlackEye";
    public const string HighlightMask = "Custom/HighlightMask";
    public const string Depth = "Custom/Utils/FormatDepthTexture";

    /// <summary>Maps brightness onto three colours. Of the tint only the alpha counts.</summary>
    public const string ToneRamp = "Custom/UIToneRamp";

    /// <summary>Followed by the sample count: 4, 8 or 12.</summary>
    public const string TextOutline = "Custom/UITextOutline";

    /// <summary>Followed by a <see cref="ShaderForUI.EffectType"/>.</summary>
    public const string ImageEffect = "UI/Effect/";

    /// <summary>The edges of a sprite in its atlas.</summary>
    public const string AtlasUv = "_AtlasUv";

    /// <summary>0 draws grey, 1 in colour.</summary>
    public const string Colorful = "_Colorful";
    public const string GreyKeyword = "GRAY_ON";

    public static Material NewMaterial(string shader) => new(Shader.Find(shader));

    public static Material? NewMaterialOrNone(string shader) => Shader.Find(shader) is { } found ? new Material(found) : null;

    /// <summary>Null when the graphic is missing or destroyed.</summary>
    public static Material? LiveMaterial(this Graphic? graphic) => graphic != null ? graphic.Material : null;

    public static void SetAtlasUv(this Material material, Rect area) =>
        material.SetVector(AtlasUv, new Vector4(area.XMin, area.YMin, area.XMax, area.YMax));

    public static bool IsGrey(this Material material) => material.Has(Colorful) && material.GetFloat(Colorful) == 0;

    public static Material WithGrey(this Material material, bool grey)
    {
        material.SetFloat(Colorful, grey ? 0 : 1);
        return material;
    }

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Materials in bundles name these shaders before any code here has run.")]
    internal static void Register()
    {
        const string OutlineFile = "TextOutline.shaders";
        Shader.RegisterAll(typeof(UiShaders).Assembly);
        using var reader = new StreamReader(typeof(UiShaders).Assembly.GetManifestResourceStream(OutlineFile)!);
        string family = reader.ReadToEnd();
        foreach (string count in (ReadOnlySpan<string>)["4", "8", "12"])
            Shader.Register(family.Replace("SAMPLES", count), OutlineFile);
    }
}
