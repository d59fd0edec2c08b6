using Protocol;

/// <summary>The dungeon's screen. It asks the server which floor is being played, and shows each visit in a new copy of the view.</summary>
public sealed class DungeonWindow : LivePart, IBackKeyHandler
{
    private const float CurtainSeconds = 0.3f;

    /// <summary>Hidden. Each visit to a floor is shown in a copy.</summary>
    public required FloorView view;
    public required FloorHudPart hud;
    public required Button back;

    /// <summary>Ink over everything but the way back, while no floor is ready.</summary>
    public required CanvasGroup curtain;
    public required UIBlackEye eye;

    private readonly CoveredWindows _covered = new(DungeonModule.WindowId, BaseLayout.Layer.Popup);
    private FloorView? _shown;
    private uint _floorId;

    /// <summary>Asks the server to begin the floor anew or to open the next one. Null once it is clear what the server has done.</summary>
    private IMessage? _floorRequest;

    /// <summary>What is unsaved of the floor that the request gives up.</summary>
    private UnsavedProgress? _unsaved;
    private bool _isLeaving;
    private bool _isClosed;

    protected override string[] Keys => [UserDataKey.playerHeroBattleArray];

    private UIWin Window => sceneObject.Get<UIWin>()!;

    private bool IsGone => _isClosed || sceneObject == null;

    public void OnOpen(ParamDataBusFull? data)
    {
        Window.onClose += OnClosed;
        back.Clicked.Add(OfferWayBack);
        BgMusicUtils.FadeInOutMusic(DungeonModule.Music);

        // While the window fades, the curtain lets through what lies behind it.
        hud.IsShown = false;
        Tween.After(Window.Get<Popup>()!.showDuration, BeginInTheDark).EndsWith(sceneObject).Smooth();
    }

    public void OnBackKey() => OfferWayBack();

    protected override void Refresh() => hud.Refresh();

    private void BeginInTheDark()
    {
        if (IsGone)
            return;

        _covered.Hide();
        hud.IsShown = true;
        Enter();
    }

    private void Enter() => Ask<UserDungeonListRsp>(new UserDungeonListReq(), list =>
    {
        _floorId = list.CurDungeonId;
        Ask<UserDungeonItemDetailRsp>(new UserDungeonItemDetailReq { ItemId = _floorId }, Show, onFailure: Leave);
    }, onFailure: Leave);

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
        _shown.Load(TableRow.Get<DUNGEON_CONF>(_floorId), detail, hud);
    }

    private void Reveal() => eye.Play(0, 0, 0, 0, 0, _shown!.NoteEyeOpened, loadCompleteCallBack: () =>
    {
        // The player may have given the floor up while it loaded.
        if (_isLeaving || _floorRequest != null)
            return;

        curtain.Alpha = 0;
        curtain.TakesPointers = false;
    });

    private void OnFailed(DungeonLoadFailure failure)
    {
        // Progress that does not fit stays until the player gives it up, so the way back remains open for that.
        if (failure == DungeonLoadFailure.Progress)
            Dialog.Tell("Lobby.Dungeon", Localized.Of("Dungeon.Unfit"), OfferWayBack);
        else
            Dialog.Tell("Lobby.Dungeon", Localized.Of("Dungeon.Damaged"), Leave);
    }

    private void OfferWayBack()
    {
        if (IsGone || _isLeaving)
            return;

        // Or he might walk into a battle behind the question.
        _shown?.Halt();
        UIManager.OpenWinDirectly(DungeonModule.WayBackId, OnWayChosen);
    }

    private void OnWayChosen(object? way)
    {
        if (IsGone)
            return;

        // The question's shade goes at once. Without it the floor would flash up before the curtain falls.
        if (way != null)
            curtain.Alpha = Math.Max(curtain.Alpha, ModelSpriteMgr.constBlackAlpha);

        if (way is WayBackWindow.Way.Leave)
            Leave();
        else if (way is WayBackWindow.Way.BeginAnew)
            LeaveFloorAndAsk<UserDungeonDoResetRsp>(new UserDungeonDoResetReq { ItemId = _floorId }, Enter);
    }

    private void Descend(uint portal) =>
        LeaveFloorAndAsk<UserDungeonCommonSplotRsp>(new UserDungeonCommonSplotReq { SplotsId = portal }, () =>
        {
            if (TableRow.Find<DUNGEON_CONF>(_floorId + 1) != null)
                Enter();
            else
                Dialog.Tell("Dungeon.Out", Localized.Of("Dungeon.Out.Text"), Leave);
        });

    /// <summary>The floor is left before the server is asked, so that none of its progress arrives after the request.</summary>
    private void LeaveFloorAndAsk<TAnswer>(IMessage request, Action onDone) where TAnswer : IMessage
    {
        if (IsGone || _floorRequest != null || _shown == null)
            return;

        _floorRequest = request;
        LowerCurtain(() =>
        {
            EndVisit();
            _unsaved = UnsavedProgress.Of(_floorId);
            _unsaved?.Suspend();
            AskUntilAnswered<TAnswer>(request, () =>
            {
                _floorRequest = null;
                _unsaved?.Forget();
                onDone();
            });
        });
    }

    /// <summary>Without an answer, the server's floor tells whether the walker has descended. A reset is simply repeated.</summary>
    private void AskUntilAnswered<TAnswer>(IMessage request, Action onDone) where TAnswer : IMessage =>
        Ask<TAnswer>(request, _ => onDone(), onFailure: KeepFloor, onSilence: () =>
        {
            ForgetAfterReset();
            Ask<UserDungeonListRsp>(new UserDungeonListReq(), list =>
            {
                if (list.CurDungeonId == _floorId)
                    AskUntilAnswered<TAnswer>(request, onDone);
                else
                    onDone();
            }, onFailure: Leave);
        });

    private void KeepFloor()
    {
        _floorRequest = null;
        _unsaved?.Resume();
        Leave();
    }

    /// <summary>Without an answer the server may have begun the floor anew, which old progress would undo.</summary>
    private void ForgetAfterReset()
    {
        if (_floorRequest is UserDungeonDoResetReq)
            _unsaved?.Forget();
    }

    private void Ask<TAnswer>(IMessage request, Action<TAnswer> onSuccess, Action onFailure, Action? onSilence = null)
        where TAnswer : IMessage =>
        ServerRequests.Ask<TAnswer>(request, answer =>
        {
            if (!IsGone)
                onSuccess(answer);
        }, onFailure, onSilence);

    /// <summary>At once: a ride that ended later in this frame would send a batch behind the last record.</summary>
    private void EndVisit()
    {
        if (_shown == null)
            return;

        _shown.map.SaveProgressOnExit();
        EngineObject.DestroyNow(_shown.Owner);
        _shown = null;
    }

    private void LowerCurtain(Action onDark)
    {
        _shown?.isLeft = true;
        curtain.TakesPointers = true;
        curtain.TweenAlpha(1, CurtainSeconds).OnComplete(() =>
        {
            if (!IsGone)
                onDark();
        });
    }

    private void Leave()
    {
        if (IsGone || _isLeaving)
            return;

        _isLeaving = true;
        curtain.Transform.MoveLast();
        LowerCurtain(() =>
        {
            hud.IsShown = false;
            back.Owner.Active = false;
            Window.Close(null);
        });
    }

    private void OnClosed()
    {
        if (_isClosed)
            return;

        _isClosed = true;
        _covered.Reveal();
        ForgetAfterReset();

        // After a descent, the server refuses what comes from the floor above.
        if (_floorRequest != null)
            _unsaved?.Resume();
        if (Global.gameStatus == GameStatus.Playing)
            EndVisit();
    }
}
