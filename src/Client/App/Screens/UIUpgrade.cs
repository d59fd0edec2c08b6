/*
 * Finds the window's texts and buttons by their paths when it wakes and offers them as properties.
 * Whatever the template lacks stays null, so users of the properties must test for it. "Later"
 * closes the window, while "Upgrade" does nothing by itself.
 */
using Engine.Scene;
using Engine.UI;
using glib;

/// <summary>The frame of an offer to upgrade. Scripts fill its texts and decide what "Upgrade" does.</summary>
public class UIUpgrade : UIWin
{
    public const int MaxWhatIsNewCount = 3;

    public UIUpgrade() => (winType, modalType) = (WinType.Popup, ModalType.NoneType);

    public Text? _curVersionText { get; private set; }

    public Text? _newVersionText { get; private set; }

    /// <summary>
    /// Has three entries after InitUI, with null for a line that was not found, so index 0 belongs
    /// to "Text1" and index 2 to "Text3".
    /// </summary>
    public List<Text?> _whatsNewTextList { get; } = new(MaxWhatIsNewCount);

    public Button? _laterButton { get; private set; }

    public Button? _upgradeButton { get; private set; }

    public override void OnAwake()
    {
        base.OnAwake();
        InitUI();
    }

    public override void OnOpen(ParamDataBusFull? data)
    {
    }

    public void InitUI()
    {
        InitVersionUI(Transform.FindChild("Container/Content/VersionInfo"));
        InitWhatsNewUI(Transform.FindChild("Container/Content/WhatsNew"));
        InitButtons(Transform.FindChild("Container/Buttons"));
    }

    public void InitVersionUI(Transform? parent) =>
        (_curVersionText, _newVersionText) = (Find<Text>(parent, "Current"), Find<Text>(parent, "New"));

    public void InitWhatsNewUI(Transform? parent)
    {
        // Without this a second run would append three more entries and break that order.
        _whatsNewTextList.Clear();
        for (int line = 1; line <= MaxWhatIsNewCount; line++)
            _whatsNewTextList.Add(Find<Text>(parent, $"Text{line}"));
    }

    /// <summary>
    /// Run it once per window, as each call adds the click listeners anew.
    /// </summary>
    public void InitButtons(Transform? parent)
    {
        _laterButton = Find<Button>(parent, "Later");
        _upgradeButton = Find<Button>(parent, "Upgrade");
        _laterButton?.Clicked.Add(OnLater);
        _upgradeButton?.Clicked.Add(OnUpgrade);
    }

    public void OnLater() => Close(false);

    [ForScripts]
    public void OnUpgrade()
    {
    }

    private static T? Find<T>(Transform? parent, string name) where T : Component => parent?.FindChild(name)?.Get<T>();
}
