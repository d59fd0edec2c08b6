using System.Collections;
using System.Numerics;
using Engine;
using Engine.Scene;
using glib;

/// <summary>
/// The component on the root of every window: its settings, its opening and closing, and the hooks that screens override.
/// A popup animation is a <see cref="Popup"/> on the same object.
/// </summary>
public class UIWin : Component
{
    public bool IsFreeze;
    public WinType winType = WinType.Popup;

    [Authored]
    protected internal BackButtonInteractiveType _backButtonType;

    /// <summary>A window with a popup animation gives up its backdrop as soon as it starts to hide, not when it is hidden.</summary>
    [Authored]
    internal bool _destroyAtClose;

    /// <summary>
    /// Closing only freezes and deactivates the window. Unless it was opened as <see cref="PanelType.DISABLE"/> or
    /// <see cref="PanelType.NEVERDESTROY"/>, the manager then forgets it, and the script that shows it again must also destroy it.
    /// </summary>
    public bool _dontDestroyOrClose;

    /// <summary>
    /// After the close step the window is deactivated instead of destroyed. Who destroys it is as with <see cref="_dontDestroyOrClose"/>.
    /// </summary>
    [Authored]
    internal bool _notDestroyMovePos;

    public ModalType modalType = ModalType.NoneType;

    [Authored]
    internal UIPanelBlockCompleteType blockCompleteType;

    /// <summary>The asset path that the manager opened it by.</summary>
    [NotAuthored]
    public string? ID;

    /// <summary>-1 for an ordinary open.</summary>
    [NotAuthored]
    public int LEVEL;

    public Action? OnCloseHelpCallBack;
    public Action? OnFreezeHelpCallBack;
    public Action? onOpen;

    /// <summary>Called when the window closes, and once more when it is destroyed.</summary>
    public Action? onClose;
    public Action<bool>? onFreeze;

    protected Transform? _transform;
    protected SceneObject? _sceneObject;
    protected Popup? _popup;

    [Authored]
    protected Vector3 initTransPos;

    private Action<object?>? _onCloseCallback;
    private Action? _onCloseCallBack1;
    private Action? _onCloseCallBack2;
    private PanelType _panelType;
    private bool _isClosing;

    // Its opening has blocked the input, which stays so until the window says that it is ready.
    private bool _holdsBlock;

    public bool IsOpened { get; private set; }

    /// <summary>Also true while the manager brings it up to open it again.</summary>
    internal bool IsShown { get; set; }

    /// <summary>Closing only deactivates it.</summary>
    internal bool OutlivesClose => _dontDestroyOrClose || _notDestroyMovePos;

    /// <summary>The request of its template, which goes with the window once the manager has forgotten it.</summary>
    internal GameAssetRequest? Template { get; set; }

    public sealed override void Created()
    {
        _transform = Transform;
        _sceneObject = Owner;
        _popup = this.Get<Popup>();
        OnAwake();
    }

    public sealed override void FirstFrame() => OnStart();

    public sealed override void Enabled() => OnWinEnable();

    public sealed override void Disabled() => OnWinDisable();

    public override void Destroying()
    {
        ReleaseBlock();
        OnWinDestroy();
        ID = null;
        _popup = null;
        _transform = null;
        _sceneObject = null;
        onOpen = onClose = OnCloseHelpCallBack = OnFreezeHelpCallBack = _onCloseCallBack1 = _onCloseCallBack2 = null;
        onFreeze = null;
        _onCloseCallback = null;
        Template?.Unload();
        Template = null;
    }

    public override void Discarded() => Destroying();

    public virtual void OnAwake()
    {
    }

    public virtual void OnStart() => OnFreeze(false);

    public virtual void OnWinEnable()
    {
    }

    public virtual void OnWinDisable()
    {
    }

    public virtual void OnOpen(ParamDataBusFull? data)
    {
        Guarded.Run(onOpen, this);
        Guarded.Run(onFreeze, false, this);
    }

    public virtual void OnClose()
    {
        UIManager.Instance?.OnCloseWin(_panelType, this);
        TellCloseListeners();
        Guarded.Run(OnCloseHelpCallBack, this);
        OnFreeze(true);
    }

    public virtual void OnFreeze(bool isFreeze)
    {
        IsFreeze = isFreeze;
        Guarded.Run(onFreeze, isFreeze, this);
        Guarded.Run(OnFreezeHelpCallBack, this);
    }

    public virtual void OnWinDestroy() => TellCloseListeners();

    /// <summary>Runs one frame after every open, also when the window has been closed meanwhile.</summary>
    public virtual void OnFirstRender()
    {
        if (blockCompleteType == UIPanelBlockCompleteType.AutoBlockComplete)
            OnBlockComplete();
        EventCenter.Invoke(EventNames.UIPanelFirstRenderComplete, ID);
    }

    public virtual void OnBlockComplete()
    {
        _holdsBlock = false;
        EventCenter.Invoke(EventNames.UIPanelBlock, false);
    }

    /// <summary>Closes the window; whoever opened it gets the message.</summary>
    public virtual void Close(object? msg)
    {
        // A listener that closes the window again would go round for ever.
        if (this == null || _isClosing)
            return;

        IsOpened = IsShown = false;
        ReleaseBlock();
        _isClosing = true;
        try
        {
            TellClosed(msg);
        }
        finally
        {
            _isClosing = false;
        }

        if (IsOpened)
            return;

        if (OutlivesClose)
        {
            Owner.Active = false;
            if (_panelType is PanelType.DISABLE or PanelType.NEVERDESTROY)
                ReturnOrders();
            LeaveManager();
        }
        else if (_popup == null)
        {
            // Forgotten first, so that whoever opens it when it leaves the stack gets a new one.
            UIManager.Instance?.CleanWinCacheImmeadity(this);
            LeaveManager();
            Destroy(Owner);
        }
        else
        {
            RoutineProxy.Start(HideAndPark(_popup));
            UIManager.Instance?.CleanWinCache(_panelType, this);
            if (_destroyAtClose)
                UIManager.Instance?.UpdateLastModelWin();
        }
    }

    /// <summary>The close of the back button, which a window may refuse.</summary>
    public virtual void Close()
    {
        if (_backButtonType == BackButtonInteractiveType.Response)
            Close(null);
    }

    public void Open(PanelType panelType, Action<object?>? closeCallback, ParamDataBusFull? data)
    {
        _panelType = panelType;
        _isClosing = false;
        _holdsBlock = blockCompleteType == UIPanelBlockCompleteType.BlockCompleteSelf;
        IsOpened = IsShown = true;
        _onCloseCallback = closeCallback;
        if (_popup != null)
            RoutineProxy.Start(_popup.Show());
        SetMyModalState();
        OnOpen(data);
    }

    public void OpenWithOther(
        PanelType panelType, Action<object?>? closeCallback, ParamDataBusFull? data, Action? onCloseCallback1, Action? onCloseCallback2)
    {
        if (Transform.LocalPosition != Vector3.Zero)
            Transform.LocalPosition = initTransPos;
        _onCloseCallBack1 = onCloseCallback1;
        _onCloseCallBack2 = onCloseCallback2;
        Open(panelType, closeCallback, data);
    }

    public void SetMyModalState()
    {
        if (modalType != ModalType.NoneType)
            ModelSpriteMgr.Instance?.UpdateModelSprite(this);
    }

    /// <summary>Destroys the window without closing it.</summary>
    public void DestroyImmeadity()
    {
        UIManager.Instance?.CleanWinCacheImmeadity(this);
        Destroy(Owner);
    }

    /// <summary>Anyone who is told may open the window again. Its new opener waits for the next close.</summary>
    private void TellClosed(object? msg)
    {
        Action<object?>? answer = _onCloseCallback;
        _onCloseCallback = null;
        if (_dontDestroyOrClose)
            OnFreeze(true);
        else
            OnClose();

        // Opened again by one of them, it is frozen no longer.
        if (IsOpened)
            OnFreeze(false);
        Guarded.Run(answer, msg, this);
    }

    private void TellCloseListeners()
    {
        // Those of this close: the first may open the window again, with others.
        foreach (Action? listener in (Action?[])[onClose, _onCloseCallBack1, _onCloseCallBack2])
            Guarded.Run(listener, this);
    }

    private void ReleaseBlock()
    {
        if (!_holdsBlock)
            return;

        _holdsBlock = false;
        EventCenter.Invoke(EventNames.UIPanelBlock, false);
    }

    private void LeaveManager()
    {
        UIManager.Instance?.CleanWinCache(_panelType, this);
        UIManager.Instance?.UpdateLastModelWin();
    }

    private IEnumerator HideAndPark(Popup popup)
    {
        yield return popup.Hide();
        if (this == null || Owner.Active)
            yield break;

        if (ModelSpriteMgr.Instance?.IsBehind(this) == true)
            UIManager.Instance?.UpdateLastModelWin();

        ReturnOrders();

        // The manager will never show it again.
        if (ID != null && UIManagerNew.Instance.GetWinInstance(ID) != this)
            PopupMgr.Instance?.Park(popup);
    }

    /// <summary>The manager gives a hidden window new ones when it shows it again, and the layer would run out of them in time.</summary>
    private void ReturnOrders() => this.Get<DynamicCanvasSortOrder>()?.UnAfterParentSet();
}
