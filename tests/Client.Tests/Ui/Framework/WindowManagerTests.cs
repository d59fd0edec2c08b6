/*
 * Drives the window manager through opening, closing, hiding and reopening, and checks the stack,
 * the input block, the sorting orders and the references to templates. The constructor adds two
 * plain windows to the stage, and a test adds its special ones before it opens any. Open returns
 * the finished window, or null on failure, while Begin only starts the opening, so a test can act
 * or ask again before it is done. Several tests change the stack from inside a callback or a
 * CurrentShowPanelChanged listener, where the manager is still in the middle of a change.
 */
using Engine;
using Engine.Assets;
using Engine.Scene;
using Engine.UI;
using glib;

namespace Client.Tests;

public sealed class WindowManagerTests : WindowTest
{
    /// <summary>
    /// True keeps asset requests unfinished while Stall stands in for their MoveNext.
    /// </summary>
    private static bool _loadsStall;

    private readonly string _bag, _shop;

    public WindowManagerTests() => (_bag, _shop) = (Stage.Add<UIWin>("Bag"), Stage.Add<UIWin>("Shop"));

    [Fact]
    public void A_window_blocks_input_until_its_first_render_and_closes_in_order()
    {
        List<string> told = [];
        EventCenter.AddListener(EventNames.UIPanelFirstRenderComplete, id => told.Add($"rendered {id}"));
        UIManager.OpenWinDirectlyWithOpen(_bag, msg => told.Add($"answer {msg}"), null, _ => told.Add($"open, blocked {IsBlocked}"));
        // The window counts as open from the moment it is asked for, long before its first render.
        Assert.True(Manager.IsWinOpened(_bag));
        StepUntil(() => !IsBlocked);

        UIWin bag = Manager.GetWinInstance(_bag)!;
        // Expected twice, before the freeze and after the answer. The top is none both times, so
        // the window has to leave the stack before its first onClose.
        bag.onClose = () => told.Add($"close, top {Manager.TopNormalPanel() ?? "none"}");
        // The exception may only be logged; the freeze and the answer 7 must still arrive.
        bag.OnCloseHelpCallBack = () => throw new InvalidOperationException("a helper broke");
        bag.onFreeze = frozen => told.Add($"freeze {frozen}");
        UIManager.Instance!.CloseWin(_bag, 7);
        Step();

        ExpectError("a helper broke");
        Assert.Equal(["open, blocked True", $"rendered {_bag}", "close, top none", "freeze True", "answer 7", "close, top none"], told);
        // The variable still holds the object, but a destroyed engine object compares equal to
        // null.
        Assert.True(bag == null);
    }

    [Fact]
    public void Closing_all_spares_the_bottom_and_overrules_a_refused_back_button()
    {
        string lobby = Stage.Add<UIWin>("Lobby", win => win.winType = WinType.Bottom);
        string stubborn = Stage.Add<UIWin>("Stubborn", win => win._backButtonType = BackButtonInteractiveType.Block);
        Manager.SetCurrentMainPanel("Main");
        Open(lobby);
        Open(_bag);
        // The blocked back button refuses this Close, so the window is still the current one
        // below.
        Open(stubborn).Close();

        Assert.Equal(stubborn, Manager.CurrentShowPanel());
        // The ids passed in are skipped. Without the stubborn window and the lobby the bag comes
        // next, and with the bag skipped as well only the main panel's name is left.
        Assert.Equal(_bag, Manager.GetNextWillShowPanel(stubborn, lobby));
        Assert.Equal("Main", Manager.GetNextWillShowPanel(stubborn, lobby, _bag));

        StackChanges = 0;
        // Unlike Close, this also removes the window that refuses. The lobby stays because its
        // type is Bottom.
        Manager.CloseAllWin();
        Assert.Equal((lobby, 3), (Manager.CurrentShowPanel(), StackChanges));
    }

    [Fact]
    public void Main_pages_take_turns_and_one_opened_twice_at_once_is_loaded_and_listed_once()
    {
        UIWin shop = Open(_shop, PanelType.TAB);
        // The bag is asked for a second time while this first request is still under way. Both
        // must share one window and one reference to its template.
        Begin(_bag, PanelType.TAB);
        UIWin bag = Open(_bag, PanelType.TAB);
        Assert.Equal((false, true, _bag, 1), (shop.Owner.Active, shop.IsFreeze, Manager.CurrentShowPanel(), ReferencesOf(_bag)));

        // The hidden page was kept, so the same instance returns and the bag is hidden in its
        // turn.
        Assert.Same(shop, Open(_shop, PanelType.TAB));
        Assert.Equal((true, false, _shop), (shop.Owner.Active, bag.Owner.Active, Manager.CurrentShowPanel()));

        // With the bag gone the shop is the page in view, so freezing it by hand must show in the
        // manager's answer.
        bag.Close();
        Step();
        shop.OnFreeze(true);
        Assert.True(Manager.IsCurrentShowMainFreeze());
    }

    [Theory]
    [InlineData(PanelType.NORMAL)]
    [InlineData(PanelType.NEVERDESTROY)]
    public void A_window_that_never_closes_stays_off_the_stack_until_the_manager_is_cleared(PanelType first)
    {
        UIWin bag = Open(_bag, first);
        // Asking with NEVERDESTROY also takes a window that was first opened as NORMAL off the
        // stack, which is why no current panel is left.
        Assert.Same(bag, Open(_bag, PanelType.NEVERDESTROY));
        Assert.Null(Manager.CurrentShowPanel());

        Manager.Clear();
        Step();
        Assert.True(bag == null);
    }

    [Theory]
    [InlineData("is forgotten")]
    [InlineData("hides")]
    [InlineData("parks")]
    public void A_window_that_the_manager_has_forgotten_keeps_its_template_as_long_as_it_lives(string way)
    {
        // Two of the ways keep the window on Close, either by hiding it or by moving it away. The
        // third leaves both flags off and skips the loop below.
        string chat = Stage.Add<UIWin>("Chat", win => (win._dontDestroyOrClose, win._notDestroyMovePos) = (way == "hides", way == "parks"));
        UIWin win = Open(chat);
        // Closing and showing the window twice would expose a reference that is released or taken
        // once per round; the count has to stay at 1.
        for (int times = 0; times < 2 && way != "is forgotten"; times++)
        {
            win.Close();
            win.Owner.Active = true;
        }

        Manager.Clear();
        Assert.Equal(1, ReferencesOf(chat));

        // The manager no longer knows the window, so its destruction alone has to give the
        // reference back.
        EngineObject.DestroyNow(win.Owner);
        Assert.Equal(0, ReferencesOf(chat));
    }

    [Theory]
    [InlineData("hides")]
    [InlineData("parks")]
    [InlineData("fades")]
    [InlineData("ends")]
    public void A_remembered_window_leaves_the_stack_when_it_closes_and_comes_back_however_it_went(string close)
    {
        // Hiding, parking and fading keep the instance for later, while "ends" has neither a flag
        // nor a popup and destroys it.
        string chat = Stage.Add<UIWin>(
            "Chat",
            win => (win._dontDestroyOrClose, win._notDestroyMovePos) = (close == "hides", close == "parks"),
            close == "fades" ? PopupType.Fade : PopupType.None);
        UIWin first = Open(chat, PanelType.DISABLE);
        first.Close();
        Assert.Null(Manager.CurrentShowPanel());
        // Gives the fade time to finish; the other ways are done sooner.
        Pass(0.4);
        Assert.False(first.Owner.ActiveInScene);

        UIWin second = Open(chat, PanelType.DISABLE);
        // Only the destroyed window is replaced by a new instance. In each case one reference
        // remains, not one per opening.
        Assert.Equal(close != "ends", ReferenceEquals(first, second));
        Assert.Equal((true, chat, 1), (second.Owner.Active, Manager.CurrentShowPanel(), ReferencesOf(chat)));
    }

    [Theory]
    [InlineData(PanelType.NORMAL)]
    [InlineData(PanelType.DISABLE)]
    [InlineData(PanelType.NEVERDESTROY)]
    public void A_window_that_is_closed_and_opened_in_one_frame_is_there(PanelType type)
    {
        Open(_bag, type).Close();
        // Asked for before a frame has passed since the Close, so the end of the old window must
        // not take the new opening with it.
        UIWin bag = Open(_bag, type);
        Step();
        Assert.True(bag != null && bag.Owner.ActiveInScene);

        bag.Close();
        Assert.Equal((null, 0), (Manager.CurrentShowPanel(), ReferencesOf(_bag)));
    }

    [Theory]
    [InlineData(PanelType.DISABLE, BaseLayout.Layer.Content)]
    [InlineData(PanelType.DISABLE, BaseLayout.Layer.Top)]
    [InlineData(PanelType.NEVERDESTROY, BaseLayout.Layer.Content)]
    public void A_hidden_window_comes_back_above_what_was_opened_since(PanelType type, BaseLayout.Layer layer)
    {
        string chat = Stage.Add<UIWin>("Chat", popup: PopupType.Fade);
        string stall = Stage.Add<UIWin>("Stall", win => win.Get<CanvasLayout>()!.layer = layer);
        Open(chat, type).Close();
        Pass(0.4);

        // The stall now has the higher order, and the hidden window has to overtake it, even when
        // the stall lies in the Top layer.
        int covering = Open(stall).Get<Canvas>()!.SortingOrder;
        Canvas canvas = Open(chat, type).Get<Canvas>()!;
        int order = canvas.SortingOrder;
        Assert.True(order > covering);

        // Closed and shown once more with nothing opened in between, the window is still above the
        // stall and needs no new order.
        canvas.Get<UIWin>()!.Close();
        Pass(0.4);
        Open(chat, type);
        Assert.Equal(order, canvas.SortingOrder);
    }

    [Fact]
    public void A_hidden_window_that_comes_back_shares_its_orders_with_none()
    {
        string chat = Stage.Add<UIWin>("Chat", win => win._dontDestroyOrClose = true);
        Open(chat, PanelType.DISABLE).Close();
        // The bag takes a block of orders and returns it while the chat is hidden. The chat and
        // the shop must not both end up with the same block.
        Open(_bag).Close();
        Step();

        Canvas back = Open(chat, PanelType.DISABLE).Get<Canvas>()!;
        Assert.NotEqual(back.SortingOrder, Open(_shop).Get<Canvas>()!.SortingOrder);
    }

    [Fact]
    public void A_hidden_window_that_a_listener_shows_while_another_comes_up_lies_above_that()
    {
        string[] both = [.. new[] { "Chat", "Talk" }.Select(name => Stage.Add<UIWin>(name, win => win._dontDestroyOrClose = true))];
        Canvas[] canvases = Array.ConvertAll(both, id => Open(id, PanelType.DISABLE).Get<Canvas>()!);
        // Both windows are only hidden here, so the canvases collected above remain valid.
        Manager.CloseAllWin();
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, _ =>
        {
            // Starts the second window while the first is still coming up. The first must have its
            // order by then, giving 100 and 110 and not the reverse.
            if (Manager.TopNormalPanel() == both[0])
                Begin(both[1], PanelType.DISABLE);
        });

        Open(both[0], PanelType.DISABLE);

        Assert.Equal([100, 110], canvases.Select(canvas => canvas.SortingOrder));
    }

    [Theory]
    [InlineData(PanelType.NORMAL, WinType.Popup)]
    [InlineData(PanelType.DISABLE, WinType.Popup)]
    [InlineData(PanelType.NEVERDESTROY, WinType.Popup)]
    [InlineData(PanelType.NORMAL, WinType.Bottom)]
    [InlineData(PanelType.TAB, WinType.ThreeMain)]
    public void Asking_for_a_window_that_lies_open_beneath_another_brings_it_up_unless_it_is_a_page(PanelType type, WinType kind)
    {
        // Popups are lifted when asked for again. Bottom windows and main pages stay beneath the
        // other window.
        bool comes = kind == WinType.Popup;
        ModalType modal = comes ? ModalType.NormalType : ModalType.NoneType;
        string chat = Stage.Add<UIWin>("Chat", win => (win.winType, win.modalType) = (kind, modal));
        string stall = Stage.Add<UIWin>("Stall", win => win.modalType = ModalType.NormalType);
        UIWin asked = Open(chat, type), other = Open(stall);

        Open(chat, type);

        UIWin top = comes ? asked : other;
        Assert.Equal(comes, asked.Get<Canvas>()!.SortingOrder > other.Get<Canvas>()!.SortingOrder);
        // The backdrop has to follow the modal window that is on top after the second request.
        Assert.True(ModelSpriteMgr.Instance!.IsBehind(top));
        // A NEVERDESTROY window is lifted by its order but is not on the stack, so the stall
        // remains the top panel there.
        Assert.Equal(type is PanelType.NEVERDESTROY ? stall : top.ID, Manager.TopNormalPanel());
    }

    [Fact]
    public void A_window_is_not_lifted_above_its_own_parts()
    {
        string screen = Stage.Add<UIWin>("Screen", win => Make<Canvas>(win.Transform).Owner.Add<DynamicCanvasSortOrder>());
        DynamicCanvasSortOrder[] orders = Open(screen).GetAllBelow<DynamicCanvasSortOrder>();
        // Index 0 is the window's own order and index 1 its part, which now takes the next block,
        // 110. That higher order belongs to the window itself and must not count as something
        // covering it.
        orders[1].InitAfterParentSet();

        Open(screen);

        Assert.Equal([100, 110], orders.Select(part => part.OrderStartAt));
    }

    [Fact]
    public void Parts_that_an_open_window_shows_in_turn_get_the_same_orders_each_time()
    {
        string screen = Stage.Add<UIWin>("Screen", win =>
        {
            Make<Canvas>(win.Transform).Owner.Add<DynamicCanvasSortOrder>();
            Make<Canvas>(win.Transform).Owner.Add<DynamicCanvasSortOrder>();
        });
        // Drops the first entry, the window's own order, and keeps the two parts.
        DynamicCanvasSortOrder[] parts = Open(screen).GetAllBelow<DynamicCanvasSortOrder>()[1..];

        // Shows first, second, first, second, each one giving its block back before the next takes
        // one. A single block left behind would move the following part from 110 to 120.
        foreach (DynamicCanvasSortOrder part in (DynamicCanvasSortOrder[])[.. parts, .. parts])
        {
            part.InitAfterParentSet();
            part.Owner.Active = false;
            part.UnAfterParentSet();
        }

        Assert.Equal([110, 110], parts.Select(part => part.OrderStartAt));
    }

    [Theory]
    [InlineData("UI/Nowhere/Bag")]
    [InlineData(WindowStage.Folder + "Absent")]
    [InlineData(WindowStage.Folder + "Picture")]
    public void A_failed_open_is_reported_and_leaves_nothing_behind(string id)
    {
        // The three ids fail in different ways: no such folder, no such window in a bundle that
        // exists, and a template that carries an Image instead of a UIWin.
        Stage.Add<Image>("Picture");
        Assert.Null(Open(id));

        Assert.NotEqual(0, TakeErrors(""));
        // A failed open must lift the input block and drop both the stack entry and the reference,
        // or the game would stay blocked.
        Assert.Equal((false, false, null, 0), (IsBlocked, Manager.IsWinOpened(id), Manager.CurrentShowPanel(), ReferencesOf(id)));
    }

    [Fact]
    public void A_window_that_ends_the_block_itself_ends_it_by_going_early_too()
    {
        // Such a window keeps input blocked after its opening until it calls OnBlockComplete
        // itself.
        string slow = Stage.Add<UIWin>("Slow", win => win.blockCompleteType = UIPanelBlockCompleteType.BlockCompleteSelf);
        // Closed from its own open callback, the window has no chance to end the block, so closing
        // has to do it.
        UIManager.OpenWinDirectlyWithOpen(slow, null, null, _ => UIManager.Instance!.CloseWin(slow));
        StepUntil(() => !IsBlocked, mostFrames: 20);

        foreach (Action<UIWin> end in (Action<UIWin>[])[win => win.Close(), win => win.DestroyImmeadity()])
        {
            UIWin opened = Open(slow);
            Assert.True(IsBlocked);
            end(opened);
            Step();
            Assert.False(IsBlocked);
        }

        UIWin ready = Open(slow);
        // This window has already ended its own block, so the block found below belongs to the
        // bag. Closing the window must not lift it a second time.
        ready.OnBlockComplete();
        Begin(_bag);
        ready.Close();
        Assert.True(IsBlocked);
    }

    [Fact]
    public void A_slow_window_that_is_asked_for_again_after_the_watchdog_exists_once()
    {
        LoadTips();
        _loadsStall = true;
        // From here on Stall answers for the asset requests. Hotfixer wants the method itself,
        // which is taken from a delegate.
        Assert.True(Hotfixer.FixMethod(nameof(GameAssetRequest), "MoveNext", new Func<object, bool>(Stall).Method));
        try
        {
            Begin(_bag);
            RoutineProxy.StopAll();
            // By then the watchdog has given up, told the player and unregistered the window,
            // although its load is still pending.
            Pass(5.2, 0.1);
            Assert.Equal(["资源加载成功,请重试"], Tips);
            Assert.False(Manager.IsWinOpened(_bag));

            // Asks again before the stalled load is let go, so the old and the new request can
            // finish together.
            Begin(_bag);
            _loadsStall = false;
            Pass(1);
        }
        finally
        {
            // Passing null puts MoveNext back. It stands in finally because a failed assert would
            // otherwise leave the replacement in place for later tests.
            Hotfixer.FixMethod(nameof(GameAssetRequest), "MoveNext", null);
            TakeErrors("HotFix:");
        }

        // Two requests, but one window under the canvas, and closing it must leave no reference
        // behind.
        Assert.Single(Global.canvas!.GetAllBelow<UIWin>()).Close();
        Assert.Equal((null, 0, false), (Manager.CurrentShowPanel(), ReferencesOf(_bag), IsBlocked));
    }

    [Fact]
    public void A_window_lost_with_its_scene_does_not_haunt_the_stack_once_it_has_been_opened_and_closed_again()
    {
        Open(_bag);
        // The window goes down with its canvas and is never closed, so the manager gets no
        // ordinary notice of its end.
        UnloadScene();
        WindowStage.BuildCanvas();

        // Closing the new window must clear the id completely; an entry left by the lost one would
        // reappear as the current panel.
        Open(_bag).Close();

        Assert.Equal((null, 0), (Manager.CurrentShowPanel(), ReferencesOf(_bag)));
    }

    [Fact]
    public void A_window_that_closes_again_or_without_an_id_unregisters_no_other()
    {
        string fading = Stage.Add<UIWin>("Fading", popup: PopupType.Fade);
        UIWin old = Open(fading);
        old.Close();
        // The old window is still fading out, so two instances with the same id exist for a
        // moment.
        UIWin successor = Open(fading);

        old.Close();
        // This window was never opened by the manager and has no id to unregister.
        Make<UIWin>().Close();

        Assert.Same(successor, Manager.GetWinInstance(Manager.CurrentShowPanel()));
    }

    [Theory]
    [InlineData(PopupType.None)]
    [InlineData(PopupType.Scale)]
    [InlineData(PopupType.Fade)]
    public void Opening_and_closing_many_times_leaves_nothing(PopupType popup)
    {
        string dialog = Stage.Add<UIWin>("Dialog", win => win.modalType = ModalType.NormalType, popup);
        int objectsAfterFirst = 0;
        for (int round = 0; round < 60; round++)
        {
            UIWin win = Open(dialog);
            // Each round has to get 100 again. One block not returned would give 110 in the next
            // round.
            Assert.Equal(100, win.Get<Canvas>()!.SortingOrder);
            win.Close();
            // The first round waits longer so that the count starts from a settled state. What it
            // leaves for reuse is accepted once but may not grow with the rounds.
            Pass(round == 0 ? 25 : 0.4);
            if (round == 0)
                objectsAfterFirst = CountObjects();
        }

        // Leaves time for the unused template and its bundle to be unloaded, which the last two
        // asserts require.
        Pass(35);
        Assert.Equal(objectsAfterFirst, CountObjects());
        Assert.DoesNotContain(GameAssets.Requests, request => request.path == dialog);
        Assert.DoesNotContain(AssetStore.Bundles, bundle => bundle.Name == "ui/windows");

        static int CountObjects() => Global.canvas!.GetAllBelow<Transform>(true).Length + UIManager.Instance!.Transform.ChildCount;
    }

    [Theory]
    [InlineData(PanelType.NORMAL, false)]
    [InlineData(PanelType.DISABLE, true)]
    [InlineData(PanelType.NEVERDESTROY, true)]
    public void A_second_opener_brings_the_window_up_over_another_also_when_the_first_has_closed_it(PanelType type, bool isClosed)
    {
        string chat = Stage.Add<UIWin>("Chat", win => win._dontDestroyOrClose = true);
        // In the closed cases the first opener's callback closes the window as soon as it is up,
        // while the second request for it is already waiting.
        Action<object?>? opened = isClosed ? _ => UIManager.Instance!.CloseWin(chat) : null;
        RoutineProxy.StartWithoutStop(Manager.OpenWin(type, chat, opened, null, null, UIManagerNew.NoLevel));
        // Stands between the two requests for the chat, so the second opener has something to be
        // lifted above.
        Begin(_shop);

        UIWin win = Open(chat, type);

        Assert.True(win.Owner.ActiveInScene);
        Assert.True(win.Get<Canvas>()!.SortingOrder > Manager.GetWinInstance(_shop)!.Get<Canvas>()!.SortingOrder);
        Assert.Equal(type == PanelType.NEVERDESTROY ? _shop : chat, Manager.TopNormalPanel());
    }

    [Theory]
    [InlineData(PanelType.DISABLE, true)]
    [InlineData(PanelType.DISABLE, false)]
    [InlineData(PanelType.NORMAL, true)]
    [InlineData(PanelType.NORMAL, false)]
    public void A_window_may_be_opened_again_by_its_close_callback(PanelType type, bool hides)
    {
        string question = Stage.Add<UIWin>("Question", win => win._dontDestroyOrClose = hides);
        // The callback runs inside Close, so the new request arrives while the old window is still
        // on its way out.
        UIWin asked = Open(question, type, _ => Begin(question, type));
        Open(_shop);
        asked.Close();
        // The new request must be registered at once and not be wiped out by the rest of the
        // close.
        Assert.True(Manager.IsWinOpened(question));

        Step(10);
        Assert.Equal((true, question), (Manager.GetWinInstance(question)!.Owner.ActiveInScene, Manager.CurrentShowPanel()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_window_that_a_listener_opens_again_answers_each_opener_once_and_is_not_frozen(bool hides)
    {
        string question = Stage.Add<UIWin>("Question", win => win._dontDestroyOrClose = hides);
        List<string> told = [];
        UIWin win = Open(question, PanelType.DISABLE, answer => told.Add($"first {answer}"));
        win.onFreeze = frozen =>
        {
            // Cleared first so that a later freeze, such as the one from Close(2), does not ask
            // for the window again.
            win.onFreeze = null;
            // Asked for during Close(1), before the first opener has its answer. Answer 1 must
            // still go to the first opener alone, and 2 to the second.
            Begin(question, PanelType.DISABLE, answer => told.Add($"second {answer}"));
        };

        win.Close(1);
        Step(2);
        Assert.Equal((true, false), (win.Owner.ActiveInScene, win.IsFreeze));
        win.Close(2);
        Assert.Equal(["first 1", "second 2"], told);
    }

    [Fact]
    public void A_window_may_be_opened_again_as_soon_as_it_has_left_the_stack()
    {
        UIWin bag = Open(_bag, PanelType.DISABLE);
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, _ =>
        {
            // Runs when the stack has just become empty, while the bag is still closing, so hiding
            // it must not undo the new opening.
            if (Manager.TopNormalPanel() == null)
                Begin(_bag, PanelType.DISABLE);
        });

        bag.Close();
        Step(10);
        Assert.True(Manager.GetWinInstance(_bag) is { Owner.ActiveInScene: true });
    }

    [Fact]
    public void Whoever_hears_of_a_change_of_the_stack_may_change_it_too()
    {
        Open(_bag);
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, _ =>
        {
            // Closes another window from within the notice of the shop's arrival. That gives two
            // changes, the arrival and the removal.
            if (Manager.TopNormalPanel() == _shop)
                UIManager.Instance!.CloseWin(_bag);
        });

        StackChanges = 0;
        Open(_shop);

        Assert.Equal((false, _shop, 2), (Manager.IsWinOpened(_bag), Manager.TopNormalPanel(), StackChanges));
    }

    [Theory]
    [InlineData(PanelType.NORMAL)]
    [InlineData(PanelType.DISABLE)]
    public void A_window_that_a_listener_closes_as_it_comes_up_leaves_the_backdrop_to_the_one_on_top(PanelType type)
    {
        string chat = Stage.Add<UIWin>(
            "Chat", win => (win.modalType, win._dontDestroyOrClose) = (ModalType.NormalType, type == PanelType.DISABLE));
        string stall = Stage.Add<UIWin>("Stall", win => win.modalType = ModalType.NormalType);
        Open(chat, type);
        UIWin top = Open(stall);
        // Closes the chat as soon as it is lifted above the stall. The backdrop may not go with it
        // but has to return behind the stall.
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, _ => UIManager.Instance!.CloseWin(chat));

        Open(chat, type);

        Assert.False(IsBlocked || Manager.IsWinOpened(chat));
        Assert.True(ModelSpriteMgr.Instance!.IsBehind(top));
    }

    [Fact]
    public void Listeners_that_answer_each_change_of_the_stack_with_another_do_not_hold_up_the_game()
    {
        Open(Stage.Add<UIWin>("Lobby", win => win.winType = WinType.Bottom));
        // Each CloseAllWin is a change of its own and calls the listener again. The manager has to
        // break the chain with an error, where it would otherwise go on without end.
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, _ => Manager.CloseAllWin());

        Open(_bag);

        ExpectError("each change of the stack");
        Assert.True(Manager.IsWinOpened(_bag));
    }

    [Fact]
    public void A_listener_may_close_everything()
    {
        UIWin bag = Open(_bag, PanelType.DISABLE);
        // The bag's own Close leads into CloseAllWin, which meets the bag while it is half closed.
        bag.onClose = Manager.CloseAllWin;
        Open(_shop);
        bag.Close();
        Assert.Null(Manager.CurrentShowPanel());
    }

    [Fact]
    public void Windows_get_blocks_of_sorting_orders_and_only_the_last_is_taken_back()
    {
        string nested = Stage.Add<UIWin>("Nested", win =>
        {
            // An inactive canvas within a canvas, followed by a sibling. Orders run from 100 to
            // 103 from parent to child and count the inactive one, so it fits in when it is shown.
            Make<Canvas>(Make<Canvas>(win.Transform).Transform).Owner.Active = false;
            Make<Canvas>(win.Transform);
        });
        string top = Stage.Add<UIWin>("Top", win => win.Get<CanvasLayout>()!.layer = BaseLayout.Layer.Top);
        UIWin first = Open(nested), second = Open(_bag);
        Assert.Equal([100, 101, 102, 103], first.GetAllBelow<Canvas>(inactive: true).Select(canvas => canvas.SortingOrder));

        first.Close();
        // The bag still holds 110, so the 100 given back beneath it is not used again and the shop
        // gets 120.
        Assert.Equal(120, OrderOf(_shop));
        UIManager.Instance!.CloseWin(_shop);
        second.Close();
        Step();
        // With all blocks returned the bag starts at 100 again. The Top layer begins at 500, and
        // the shop, opened after it, follows with 510.
        Assert.Equal([100, 500, 510], new[] { _bag, top, _shop }.Select(OrderOf));

        static int OrderOf(string id) => Open(id).Get<Canvas>()!.SortingOrder;
    }

    [Theory]
    [InlineData(PopupType.None)]
    [InlineData(PopupType.Scale)]
    public void Windows_that_are_kept_need_no_new_orders_however_often_they_are_shown(PopupType popup)
    {
        string chat = Stage.Add<UIWin>("Chat", Keep, popup), talk = Stage.Add<UIWin>("Talk", Keep, popup);
        for (int times = 0; times < 3; times++)
        {
            // Showing the chat again lifts it above the talk, which uses up an order unless
            // earlier ones are taken back.
            Array.ForEach([chat, talk, chat], id => Open(id, PanelType.DISABLE));
            Array.ForEach([chat, talk], id => UIManager.Instance!.CloseWin(id));
            Pass(1);
        }

        // After three rounds the order is still the first one; any block lost per round would have
        // raised it.
        Assert.Equal(100, Open(chat, PanelType.DISABLE).Get<Canvas>()!.SortingOrder);

        // Without a popup the flag is needed to keep the window. With one, the window is kept by
        // being opened as DISABLE.
        void Keep(UIWin win) => win._dontDestroyOrClose = popup == PopupType.None;
    }

    [Fact]
    public void A_main_page_comes_back_with_all_its_parts_below_the_dialog_that_is_open()
    {
        string map = Stage.Add<UIWin>("Map", win =>
        {
            Make<Canvas>(win.Transform);
            Make<Canvas>(win.Transform).Owner.Add<DynamicCanvasSortOrder>();
        });
        Open(_bag, PanelType.TAB);
        UIWin page = Open(map, PanelType.TAB);
        // Gives the part a block of its own, so the page's canvases no longer lie in one block.
        page.GetAllBelow<DynamicCanvasSortOrder>()[1].InitAfterParentSet();
        Open(_bag, PanelType.TAB);
        // Takes and returns a block while the map is hidden, so the dialog below could receive
        // orders that the map's part still holds.
        Open(_shop).Close();
        Step();

        Canvas dialog = Open(_shop).Get<Canvas>()!;
        Open(map, PanelType.TAB);

        // Checks each canvas of the page and not just the root, since a single part with an old
        // order could lie over the dialog.
        Assert.All(page.GetAllBelow<Canvas>(), part => Assert.InRange(part.SortingOrder, 100, dialog.SortingOrder - 1));
    }

    [Fact]
    public void A_main_page_comes_back_below_a_dialog_that_is_older_but_was_shown_again_meanwhile()
    {
        string chat = Stage.Add<UIWin>("Chat", win => win._dontDestroyOrClose = true);
        Open(_bag, PanelType.TAB);
        // The chat gets its first order before the page has one and is then hidden. Its age
        // therefore says nothing about which of the two belongs on top.
        Open(chat, PanelType.DISABLE).Close();
        Canvas page = Open(_shop, PanelType.TAB).Get<Canvas>()!;
        Open(_bag, PanelType.TAB);

        Canvas dialog = Open(chat, PanelType.DISABLE).Get<Canvas>()!;
        Open(_shop, PanelType.TAB);

        Assert.True(dialog.SortingOrder > page.SortingOrder);
    }

    /// <summary>
    /// Returning true tells the routine that the request is not finished. Otherwise the real
    /// MoveNext decides, so stalled requests go on once the flag is off.
    /// </summary>
    private static bool Stall(object request) =>
        _loadsStall || (bool)Hotfixer.CallOriginMethod(nameof(GameAssetRequest), "MoveNext", request, [])!;
}
