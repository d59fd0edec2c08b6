using System.Numerics;
using Engine.Scene;

/// <summary>
/// The place that an element moves away from and comes back to. It is kept from the anchors, if there are any, and so holds when the
/// window takes another shape meanwhile.
/// </summary>
internal static class RestingPlaces
{
    public static Vector3 RestingPlace(this Transform element) =>
        element is RectTransform area ? area.AnchoredPosition3D : element.LocalPosition;

    public static void SetRestingPlace(this Transform element, Vector3 place)
    {
        if (element is RectTransform area)
            area.AnchoredPosition3D = place;
        else
            element.LocalPosition = place;
    }
}
