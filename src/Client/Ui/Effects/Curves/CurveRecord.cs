using Engine;
using Engine.Scene;

/// <summary>
/// Authored curves by name and by popup type. The lookups ask the record in <see cref="GlobalAssets.curves"/>;
/// what is missing there is logged and answered with a curve without keys.
/// </summary>
public sealed class CurveRecord : Component
{
    [Authored]
    internal PopCurveDic?[] _popCurve = [];

    [Authored]
    internal CurveDic?[] _curves = [], _wheelCurves = [];

    public static Curve GetCurve(string? name) => Find(Global.assets.curves?._curves, name);

    public static Curve GetWheelCurve(string? name) => Find(Global.assets.curves?._wheelCurves, name);

    public static Curve GetPopupCurve(PopupType type)
    {
        foreach (PopCurveDic? entry in Global.assets.curves?._popCurve ?? [])
        {
            if (entry?.Type == type)
                return entry.Curve;
        }

        return Lacking($"No Curve About Pop Type : {type}");
    }

    private static Curve Find(CurveDic?[]? entries, string? name)
    {
        foreach (CurveDic? entry in entries ?? [])
        {
            if (entry != null && entry.Name == name)
                return entry.Curve;
        }

        return Lacking($"No Curve Of Name : {name}");
    }

    private static Curve Lacking(string error)
    {
        Debug.LogError(error);
        return new Curve();
    }

    /// <summary>A curve under a name.</summary>
    [Authored]
    public sealed class CurveDic
    {
        public string Name = "";
        public Curve Curve = new();
    }

    /// <summary>The curve of a popup type.</summary>
    [Authored]
    public sealed class PopCurveDic
    {
        public PopupType Type;
        public Curve Curve = new();
    }
}
