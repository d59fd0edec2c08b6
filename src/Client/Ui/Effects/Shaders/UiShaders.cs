using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine.Graphics;

/// <summary>The names of the client's own shaders, which lie in this folder, and the grey switch that they share.</summary>
public static class UiShaders
{
    /// <summary>Grey by <see cref="Colorful"/>, or by <see cref="GreyKeyword"/> whatever that says.</summary>
    public const string Grey = "UI/Grey";
    public const string DefaultAlpha = "UI/DefaultAlpha";
    public const string CombinedVertical = "AlphaSplit/UI/AlphaCombinedImageVertical";
    public const string CombinedHorizontal = "AlphaSplit/UI/AlphaCombinedImageHorizontal";
    public const string Circle = "Custom/UIVectorCircleImage";

    /// <summary>0 draws grey, 1 in colour.</summary>
    public const string Colorful = "_Colorful";
    public const string GreyKeyword = "GRAY_ON";

    public static Material NewMaterial(string shader) => new(Shader.Find(shader));

    public static bool IsGrey(this Material material) => material.Has(Colorful) && material.GetFloat(Colorful) == 0;

    public static Material WithGrey(this Material material, bool grey)
    {
        material.SetFloat(Colorful, grey ? 0 : 1);
        return material;
    }

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Materials in bundles name these shaders before any code here has run.")]
    internal static void Register() => Shader.RegisterAll(typeof(UiShaders).Assembly);
}
