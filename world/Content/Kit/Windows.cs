namespace Velquin.Content;

/// <summary>Makes a template into something that the window manager can open.</summary>
[Helper]
public static class Windows
{
    /// <summary>Call it first on the template's root: the layout must have placed a window before its other components are made.</summary>
    public static T AsWindow<T>(
        this RectTransform page, BaseLayout.Layer layer = BaseLayout.Layer.Content, ModalType modal = ModalType.NoneType,
        PopupType popup = PopupType.None)
        where T : UIWin
    {
        page.Add<CanvasLayout>().layer = layer;
        if (popup != PopupType.None)
            page.Add<Popup>().With(motion => (motion.type, motion.hideAnchoredPosition) = (popup, new Vector2(0, Catalog.Screen.Y)));
        return page.Add<T>().With(window => (window.modalType, window._destroyAtClose) = (modal, true));
    }

    /// <summary>The same for a root that gets a <see cref="Panels.Window"/>: it comes and goes as all the game's windows do.</summary>
    public static T AsPopUp<T>(this RectTransform page, ModalType modal, BaseLayout.Layer layer = BaseLayout.Layer.Popup) where T : UIWin =>
        page.AsWindow<T>(layer, modal, PopupType.Fade).With(window => window.Add<WindowMotion>().Add<OpeningShield>());

    /// <summary>Lets a button close the window, as the back button would.</summary>
    public static UICommonWindow ClosedBy(this UICommonWindow window, Button close, Button? ok = null) =>
        window.With(_ => (window._buttonClose, window._buttonOk) = (close, ok));
}
