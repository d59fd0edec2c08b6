using System.Numerics;
using Engine.Scene;

/// <summary>Scales sizes that were made for an upright screen of 2 by 3.</summary>
public sealed class SizeAdaptive : Component
{
    /// <summary>Scales the chosen axes on a narrower screen; with <paramref name="matchWidth"/> on any.</summary>
    public static Vector3 Vec3Change(Vector3 parameter, bool changeX, bool changeY, bool changeZ, bool matchWidth)
    {
        float factor = Aspect.OfScreen / (2 / 3f);
        return factor < 1 || matchWidth
            ? parameter * new Vector3(changeX ? factor : 1, changeY ? factor : 1, changeZ ? factor : 1)
            : parameter;
    }
}
