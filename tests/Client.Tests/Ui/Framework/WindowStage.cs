/*
 * Sets up the surroundings in which windows can be opened without the game's real assets. The
 * constructor ships the manifest and the common templates first, then creates the managers and
 * starts the preload, which needs those bundles, and finally builds the canvas and the curves.
 * Callers have to step the game until Loading is done before they open anything. Add then puts
 * further templates into one shared windows bundle and answers the id under which the manager
 * finds them.
 */
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>The managers, a game canvas, and a package with the common templates and with whatever windows a test adds.</summary>
internal sealed class WindowStage
{
    public const string Folder = "UI/Windows/";

    private readonly BundleWriter _windows = new("ui/windows");

    public WindowStage()
    {
        BundleTest.ShipManifest();
        Ship(CommonTemplates());
        // Kept across scenes so that a test can unload the scene and call BuildCanvas again with
        // the same managers.
        new SceneObject("Managers", typeof(GameAssets), typeof(UIManager), typeof(PopupMgr), typeof(ModelSpriteMgr)).KeepAcrossScenes();
        Loading = RoutineProxy.StartWithoutStop(Global.assets.PreLoadAssets())!;
        BuildCanvas();

        CurveRecord curves = Global.assets.curves = new SceneObject("Curves").Add<CurveRecord>();
        // Straight curves make an animation's progress equal to the share of time that has passed.
        var even = Curve.Linear(0, 0, 1, 1);
        curves._popCurve = [new() { Type = PopupType.Scale, Curve = even }, new() { Type = PopupType.Drop, Curve = even }];
        curves._curves = [new() { Name = "sliderPanelShow", Curve = even }, new() { Name = "sliderPanelHide", Curve = even }];
    }

    public RoutineHandle Loading { get; }

    public static void BuildCanvas()
    {
        // Content orders begin at 100 and Top orders at 500, numbers the sorting tests rely on.
        GameCanvas game = new SceneObject("GameCanvas").Add<GameCanvas>();
        (game.Content, game.Top) = (Layer(100), Layer(500));

        Canvas Layer(int order)
        {
            SceneObject layer = Child(game.Transform, "Layer").Owner;
            // Inactive while it is put together, so that its components start only once the
            // reserved order is set and the canvas is there.
            layer.Active = false;
            layer.Add<DynamicCanvasSortOrderMgr>()._reservedMinSortOrder = order;
            layer.Add<CanvasScaler>().Owner.Add<ScreenAdaptiver>();
            Canvas canvas = layer.Add<Canvas>();
            layer.Active = true;
            return canvas;
        }
    }

    /// <summary>A rectangle that fills its parent.</summary>
    public static RectTransform Child(Transform? parent, string name)
    {
        var area = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        area.SetParent(parent, keepWorld: false);
        (area.AnchorMin, area.AnchorMax, area.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        return area;
    }

    /// <summary>Answers the id. All windows of a test are added before the first is opened.</summary>
    public string Add<T>(string name, Action<T>? author = null, PopupType popup = PopupType.None) where T : Component
    {
        using (SceneObject.Authoring())
        {
            SceneObject root = Child(null, name).Owner;
            root.Add<CanvasLayout>();
            if (popup != PopupType.None)
                root.Add<Popup>().type = popup;
            T window = root.Add<T>();
            // Runs after the layout, the popup and the window have been added, so the callback can
            // reach and change each of them.
            author?.Invoke(window);
            _windows.Add(name, root);
        }

        // Ships the whole bundle again, with the earlier windows in it, so each Add replaces the
        // previous version.
        Ship(_windows);
        return Folder + name;
    }

    private static BundleWriter CommonTemplates()
    {
        using IDisposable authoring = SceneObject.Authoring();
        var common = new BundleWriter(GameAssets.COMMON_AB_NAME);
        common.Add("GlobalCanvas", new SceneObject("GlobalCanvas", typeof(Canvas)));
        common.Add("ModalSprite", Child(null, "ModalSprite").Owner);

        TopTip tip = Child(null, "TopTip").Owner.Add<TopTip>();
        tip.panel = Child(tip.Transform, "Panel");
        // The banner tests calculate with this width of 200, both for the hidden part of a long
        // text and for its speed.
        RectTransform mask = Child(tip.panel, "Mask");
        (tip.mask, mask.SizeDelta) = (mask.Owner, new Vector2(200, 40));
        Child(mask, "Message").Owner.Add<Text>();
        common.Add("TopTip", tip.Owner);

        // The item hangs below the bar and serves as the template for its tips. It carries the
        // text and the CanvasGroup whose alpha the tests read.
        SceneObject bar = Child(null, "Bar").Owner.Add<GlobalCanvasLayout>().Owner, item = Child(bar.Transform, "Item").Owner;
        item.Add<CanvasGroup>().Owner.Add<CommonScrollingTipsItem>()._textMessage = item.Add<Text>();
        (bar.Add<UIGlobalScrollingTips>()._commonScrollingTips = bar.Add<CommonScrollingTips>())._itemTemplate = item;
        common.Add("UIGlobalScrollingTips", bar);
        return common;
    }

    private static void Ship(BundleWriter bundle) => BundleTest.ShipBundle(bundle.Name, bundle.ToBytes());
}
