using System.Numerics;

/// <summary>Shapes as width over height.</summary>
internal static class Aspect
{
    public static float OfScreen => Of(Utils.GetResolution());

    /// <summary>The shape that all templates are laid out for.</summary>
    public static float Reference => Of(Config.ReferenceResolution);

    public static float Of(Vector2 size) => size.X / size.Y;
}
