using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Cell keys, data keys, layers and texts, as all parts of a dungeon map use them.</summary>
public static class DungeonMapUtil
{
    private const int KeyBias = 256;
    private const string TextOpening = "L[";

    /// <summary>The key of a cell in the saved progress.</summary>
    public static int ConvertCoordToInt(CellPos pos) => ((pos.x + KeyBias) << 16) | ((pos.y + KeyBias) & 0xFFFF);

    public static CellPos ConvertIntToCoord(int value) => new((value >> 16) - KeyBias, (value & 0xFFFF) - KeyBias);

    /// <summary>Where the data store keeps the server's detail of a dungeon.</summary>
    public static string FormatDungeonDetailDataKey(uint id) => $"_dungeon_detail_{id}";

    /// <summary>Where the data store keeps the id of the dungeon being played.</summary>
    public static string GetCurrentMapIdKey() => "_dungeon_playing_current_id";

    /// <summary>Puts an object with all below it on the map's layers, where each canvas sorts by itself.</summary>
    public static void AutoSetMapObjectLayer(SceneObject? obj)
    {
        if (obj == null)
            return;
        PutOnGameLayer(obj);
        SortCanvasesAlone(obj);
    }

    /// <summary>Turns "L[key]" into the text of that key and keeps the blanks around it. Any other text stays.</summary>
    public static string AutoConvertLanguageText(string rawText)
    {
        string trimmed = rawText.Trim();
        if (!trimmed.StartsWith(TextOpening, StringComparison.Ordinal) || !trimmed.EndsWith(']'))
            return rawText;

        int start = rawText.IndexOf(TextOpening, StringComparison.Ordinal);
        return rawText[..start] + Language.GetText(trimmed[TextOpening.Length..^1]) + rawText[(start + trimmed.Length)..];
    }

    /// <summary>Without a camera the canvas is an overlay, whose world is the screen.</summary>
    internal static Vector3 ScreenToWorld(Camera? camera, Vector2 point) =>
        camera != null ? camera.ScreenToWorld(point.To3D()) : point.To3D();

    internal static void PutOnGameLayer(SceneObject root)
    {
        foreach (Transform part in root.GetAllBelow<Transform>(inactive: true))
            part.Owner.LayerName = Utils.GameLayer;
        foreach (Renderer renderer in root.GetAllBelow<Renderer>(inactive: true))
            renderer.SortingLayer = Utils.GameLayer;
    }

    internal static void SortCanvasesAlone(SceneObject root)
    {
        foreach (Canvas canvas in root.GetAllBelow<Canvas>(inactive: true))
        {
            canvas.OverrideSorting = true;
            canvas.SortingLayer = Utils.GameLayer;
        }
    }
}
