using Protocol;

/// <summary>The dungeon's screen. It asks the server which floor is being played, and shows each visit in a new copy of the view.</summary>
public sealed class DungeonWindow : LivePart
{
    private const float CurtainSeconds = 0.3f;

    /// <summary>A pattern.</summary>
    public required FloorView view;
    public required FloorHudPart hud;
    public required Button back;

    /// <summary>Ink over everything but the way back, while no floor is ready.</summary>
    public required CanvasGroup curtain;
    public required UIBlackEye eye;

    private readonly CoveredWindows _covered = new(DungeonModule.WindowId, BaseLayout.Layer.Popup);
    private FloorView? _shown;
    private uint _floorId;
    private bool _isExchanging;

    /// <summary>Sends the last record of a floor that was given up, as long as the server has not said that it is over.</summary>
    private Action? _saveAfterAll;
    private bool _isClosed;

    protected override string[] Keys => [UserDataKey.playerHeroBattleArray];

    private UIWin Window => sceneObject.Get<UIWin>()!;

    private bool IsGone => _isClosed || sceneObject == null;

    public void OnOpen(ParamDataBusFull? data)
    {
        _covered.Hide();
        Window.onClose += OnClosed;
        back.Clicked.Add(OfferWayBack);
        BgMusicUtils.FadeInOutMusic(DungeonModule.Music);
        Enter();
    }

    protected override void Refresh() => hud.Refresh();

    private void Enter() => Ask<UserDungeonListRsp>(new UserDungeonListReq(), list =>
    {
        _floorId = list.CurDungeonId;
        Ask<UserDungeonItemDetailRsp>(new UserDungeonItemDetailReq { ItemId = _floorId }, Show);
    });

    private void Show(UserDungeonItemDetailRsp detail)
    {
        G.S.DataSystem.Set(DungeonMapUtil.GetCurrentMapIdKey(), _floorId);
        G.S.DataSystem.Set(DungeonMapUtil.FormatDungeonDetailDataKey(_floorId), detail);

        _shown = EngineObject.Copy(view.Owner, view.Transform.Parent).Get<FloorView>()!;
        _shown.Owner.Active = true;
        _shown.map.OnMapInitComplete.Add(Reveal);
        _shown.map.OnMapLoadFailed.Add(OnFailed);
        new FloorScripts(_shown, hud, _floorId, Descend).Register();
        hud.ShowHealth(detail.CurHp);
        _shown.Load(Rows.Get<DUNGEON_CONF>(_floorId), detail, hud);
    }

    private void Reveal() => eye.Play(0, 0, 0, 0, 0, callBack: null, loadCompleteCallBack: () =>
    {
        Tween.KillAllOn(curtain);
        curtain.Alpha = 0;
        curtain.TakesPointers = false;
    });

    private void OnFailed(DungeonLoadFailure failure)
    {
        // Progress that does not fit stays until the player gives it up, so the way back remains open for that.
        if (failure == DungeonLoadFailure.Progress)
            Dialog.Tell("Lobby.Dungeon", Words.Of("Dungeon.Unfit"), OfferWayBack);
        else
            Dialog.Tell("Lobby.Dungeon", Words.Of("Dungeon.Damaged"), Leave);
    }

    private void OfferWayBack()
    {
        if (IsGone)
            return;

        // Or he might walk into a battle behind the question.
        _shown?.Halt();
        UIManager.OpenWinDirectly(DungeonModule.WayBackId, OnWayChosen);
    }

    private void OnWayChosen(object? way)
    {
        if (way is WayBackWindow.Way.Leave)
            Leave();
        else if (way is WayBackWindow.Way.BeginAnew)
            Exchange<UserDungeonDoResetRsp>(new UserDungeonDoResetReq { ItemId = _floorId }, Enter);
    }

    private void Descend(uint portal) => Exchange<UserDungeonCommonSplotRsp>(new UserDungeonCommonSplotReq { SplotsId = portal }, () =>
    {
        if (Rows.Find<DUNGEON_CONF>(_floorId + 1) != null)
            Enter();
        else
            Dialog.Tell("Dungeon.Out", Words.Of("Dungeon.Out.Text"), Leave);
    });

    /// <summary>The floor is given up before the server is asked, so that none of its progress arrives after the request.</summary>
    private void Exchange<TAnswer>(IMessage request, Action onward) where TAnswer : IMessage
    {
        if (IsGone || _isExchanging || _shown == null)
            return;

        _isExchanging = true;
        curtain.TakesPointers = true;
        curtain.TweenAlpha(1, CurtainSeconds).OnComplete(() =>
        {
            if (IsGone)
                return;

            EndVisit();
            _saveAfterAll = DungeonExitRecords.Withhold(_floorId);
            Insist<TAnswer>(request, () =>
            {
                _isExchanging = false;
                _saveAfterAll = null;
                onward();
            });
        });
    }

    /// <summary>Without an answer, the server's floor tells whether the walker has descended. A reset is simply repeated.</summary>
    private void Insist<TAnswer>(IMessage request, Action onDone) where TAnswer : IMessage =>
        Ask<TAnswer>(request, _ => onDone(), onSilence: () => Ask<UserDungeonListRsp>(new UserDungeonListReq(), list =>
        {
            if (list.CurDungeonId == _floorId)
                Insist<TAnswer>(request, onDone);
            else
                onDone();
        }));

    private void Ask<TAnswer>(IMessage request, Action<TAnswer> onSuccess, Action? onSilence = null) where TAnswer : IMessage =>
        ServerRequests.Ask<TAnswer>(request, answer =>
        {
            if (!IsGone)
                onSuccess(answer);
        }, onFailure: Leave, onSilence);

    /// <summary>At once: a ride that ended later in this frame would send a batch behind the last record.</summary>
    private void EndVisit()
    {
        if (_shown == null)
            return;

        _shown.map.SaveProgressOnExit();
        EngineObject.DestroyNow(_shown.Owner);
        _shown = null;
    }

    private void Leave()
    {
        if (!IsGone)
            Window.Close(null);
    }

    private void OnClosed()
    {
        if (_isClosed)
            return;

        _isClosed = true;
        _covered.Reveal();
        _saveAfterAll?.Invoke();
        if (Global.gameStatus == GameStatus.Playing)
            EndVisit();
    }
}
