using Engine.Graphics;

namespace Velquin.Content;

/// <summary>The canvases that scenes are made of. All keep the whole of the 1334 x 750 drawing in view, on any screen.</summary>
[Helper]
public static class Canvases
{
    /// <summary>Sorting orders from one layer to the next: room for a hundred windows.</summary>
    private const int LayerSpan = 1000;

    /// <summary>The root "GameCanvas" with its layers and blockers, drawn by a camera that sees the layers "UI" and "GameLayer".</summary>
    public static GameCanvas Game(Camera uiCamera)
    {
        var game = Catalog.NewScreen("GameCanvas").Add<GameCanvas>();
        int order = -LayerSpan;
        game.UiCamera = uiCamera;
        game.World = Layer(nameof(game.World));
        game.Scene = Layer(nameof(game.Scene));
        game.Content = Layer(nameof(game.Content));
        game.Dynamic3DContent = Layer(nameof(game.Dynamic3DContent));
        game.Popup = Layer(nameof(game.Popup));
        game.DynamicContent1 = Layer(nameof(game.DynamicContent1));
        game.DynamicContent2 = Layer(nameof(game.DynamicContent2));
        game.Top = Layer(nameof(game.Top));
        game.DynamicContent3 = Layer(nameof(game.DynamicContent3));

        game._battleWarriorContent = game.Scene.Child("BattleWarriors").Owner;
        game._disableContent = Blocker("DisableContent", game.Content);
        game._disableUnderPopup = Blocker("DisableUnderPopup", game.Dynamic3DContent);
        game._disableAll = Blocker("DisableAll", game.DynamicContent3);
        return game;

        Canvas Layer(string name)
        {
            var canvas = game.Child(name).AsCanvas();
            canvas.Mode = CanvasMode.Camera;
            canvas.Camera = uiCamera;
            canvas.PlaneDistance = GameCanvas.PlaneDistance;
            canvas.SortingOrder = order += LayerSpan;
            canvas.Add<DynamicCanvasSortOrderMgr>()._reservedMinSortOrder = order + 10;
            return canvas;
        }
    }

    /// <summary>A root canvas that is drawn over all cameras.</summary>
    public static Canvas Overlay(string name, int order) => Catalog.NewScreen(name).AsCanvas().With(canvas => canvas.SortingOrder = order);

    /// <summary>Makes a root canvas of the object, one that takes input and follows the screen.</summary>
    public static Canvas AsCanvas(this RectTransform area)
    {
        area.Add<CanvasScaler>().Add<ScreenAdaptiver>().Add<CanvasInput>();
        return area.Add<Canvas>().With(canvas => canvas.SortingLayer = "GameLayer");
    }

    /// <summary>Gives an object inside a canvas a sorting order of its own.</summary>
    public static T Above<T>(this T item, int order, bool takesInput = true) where T : Component
    {
        if (takesInput)
            item.Add<CanvasInput>();
        item.Add<Canvas>().With(canvas => (canvas.OverrideSorting, canvas.SortingLayer, canvas.SortingOrder) = (true, "GameLayer", order));
        return item;
    }

    /// <summary>Catches the input of that layer and all below it.</summary>
    private static SceneObject Blocker(string name, Canvas layer) =>
        layer.Child(name).Add<EmptyForRaycast>().Shown(false).Above(layer.SortingOrder + LayerSpan - 1).Owner;
}
