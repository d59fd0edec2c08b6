using Protocol;
using static DungeonMapCommonVariableNames;
using Context = DungeonTileActionExecContext;

/// <summary>
/// The functions and conditions that a floor's triggers call. A function that waits for a window or the server interrupts its list of
/// events, keeps taps off the map, and goes on with the list when all went well. It begins when the player can see the floor and no other
/// one is under way, so that no two windows open over each other. An event names its spot in <c>Long0</c>.
/// </summary>
public sealed class FloorScripts(FloorView view, FloorHudPart hud, uint floorId, Action<uint> descend)
{
    /// <summary>
    /// Conditions: the walker stands next to the tile; the thing authored on "InState||x,y" has the state <c>IntValue</c>.
    /// </summary>
    public const string IsBeside = nameof(IsBeside), InState = nameof(InState);

    /// <summary>Functions: the goals are counted anew; the list of events waits for <c>Float0</c> seconds.</summary>
    public const string CountGoals = nameof(CountGoals), Pause = nameof(Pause);

    private readonly DungeonMapController _map = view.map;
    private readonly FloorThings _things = new(view.map);
    private int _waits;

    private bool IsClosed => _map == null || view.isLeft || _map.EventExecContext.Destroyed;

    public void Register()
    {
        new FloorEffects(view, _things, hud.sparks).Register();
        _map.RegisterRtCondition(IsBeside, (context, tile, _) => AreNeighbors(context, context.RoleController.CurrentCellPos, tile.Pos));
        _map.RegisterRtCondition(InState, (_, _, condition) =>
            FloorThings.StateOf(_things.Find(condition!.StringValue!.Split("||")[1])) == condition.IntValue);
        _map.RegisterRtFunction(CountGoals, (_, _, _) =>
        {
            hud.Refresh();
            return true;
        });
        _map.RegisterNpcEntityFunction(Patrol.EntityType, "Init", (context, _, entity) => Patrol.Start(context, entity, () => _waits > 0));

        Waiting(Pause, (_, step, done) => Tween.After(step.Float0, () => done(true)), takesFloor: false);
        Waiting("PlayScenario", (_, step, done) => Tell(step, _ => done(true)));
        Waiting("OptionSelect", Choose);
        Waiting("Help", (_, step, done) => Dialog.Tell("Dungeon.Signpost", Localized.Of(step.String0), () => done(true)));
        Waiting("ItemAward", OpenChest);
        Waiting("RelicSelect", ChooseCharm);
        Waiting("HeroAttrModify", Heal);
        Waiting("Battle", Fight);
        Waiting("CommonMechanismTrigger", (_, step, done) =>
        {
            descend((uint)step.Long0);
            done(true);
        });
    }

    private static bool AreNeighbors(Context context, CellPos one, CellPos other) =>
        context.NavMapDefault.IsNeighbor(one.x, one.y, other.x, other.y);

    private static Transform FocusOf(DungeonTile thing) => FloorThings.PropOf(thing).focus;

    /// <summary>A window that cannot be loaded counts as closed without an answer.</summary>
    private static void Open(string id, ParamDataBusFull data, Action<object?> onClose) => AwaitedWindow.Open(id, data, onClose, () =>
    {
        Tip.Show("Dungeon.NoWindow");
        onClose(null);
    });

    /// <summary>Work that throws gives the map back to the player.</summary>
    private static void Attempt(Action work, Action<bool> done)
    {
        try
        {
            work();
        }
        catch
        {
            done(false);
            throw;
        }
    }

    private void Tell(DungeonTileEvent step, Action<object?> onClose)
    {
        hud.Fade(isSeen: false);
        var texts = new ParamDataBusFull { String0 = step.String0, String1 = step.String1, String2 = step.String2 };
        Open(DungeonModule.StoryId, texts, OnClosed);

        void OnClosed(object? answer)
        {
            if (hud.sceneObject != null)
                hud.Fade(isSeen: true);
            onClose(answer);
        }
    }

    /// <param name="takesFloor">Whether the others wait for its end.</param>
    private void Waiting(string name, Action<DungeonTile, DungeonTileEvent, Action<bool>> begin, bool takesFloor = true) =>
        _map.RegisterRtFunction(name, (_, tile, step) =>
        {
            IDisposable? taps = _map.HoldClicks();
            _waits++;
            view.WhenFree(() =>
            {
                if (IsClosed)
                    return;

                view.isTaken = takesFloor;
                Attempt(() => begin(tile, step, Done), Done);
            });
            return false;

            void Done(bool goesOn)
            {
                if (taps == null || IsClosed)
                    return;

                taps.Dispose();
                taps = null;
                _waits--;
                if (takesFloor)
                    view.isTaken = false;
                if (goesOn)
                    _map.TriggerCellEvent_SpecNext(tile, step, start: 0, count: -1);
            }
        });

    private void Ask<TAnswer>(IMessage request, Action<bool> done, Action<TAnswer> onSuccess) where TAnswer : IMessage =>
        ServerRequests.Ask<TAnswer>(request, answer =>
        {
            if (!IsClosed)
                Attempt(() => onSuccess(answer), done);
        }, () => done(false));

    private void Choose(DungeonTile tile, DungeonTileEvent step, Action<bool> done) => Tell(step, answer =>
    {
        done(true);
        if (IsClosed || answer is not int number)
            return;
        _map.PushIntValue(CURRENT_OPTION_SELECT_RESULT, number);
        _map.TriggerCellEvent(tile, DungeonTileTriggerType.TILE_EVENT_END);
        _map.SaveProgress(sync: true);
    });

    private void OpenChest(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonSplotTakeRewardRsp>(new UserDungeonSplotTakeRewardReq { SplotsId = (uint)step.Long0 }, done, answer =>
        {
            if (answer.Reward is { } reward)
                hud.loot.Show([.. reward.PrizeDataAry.Select(prize => ((uint)prize.Data1, (long)prize.Data2))], FocusOf(tile));
            else
                Tip.Show("Dungeon.Emptied");
            done(true);
        });

    /// <summary>The server is asked first: it may have given a charm whose answer was lost.</summary>
    private void ChooseCharm(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonItemDetailRsp>(new UserDungeonItemDetailReq { ItemId = floorId }, done, detail =>
            OfferCharms(tile, (uint)step.Long0, detail, done));

    private void OfferCharms(DungeonTile tile, uint spot, UserDungeonItemDetailRsp detail, Action<bool> done)
    {
        if (detail.RelicsIds.Contains(spot))
        {
            Tip.Show("Dungeon.Emptied");
            done(true);
            return;
        }

        Open(DungeonModule.ShrineId, new ParamDataBusFull { uInt0 = spot }, Take);

        void Take(object? choice)
        {
            if (IsClosed || choice is not (int index, DUNGEON_REWARD_CONF gift))
            {
                done(false);
                return;
            }

            Ask<UserDungeonChoiseRelicRsp>(new UserDungeonChoiseRelicReq { SplotsId = spot, RelicsId = gift.Id }, done, _ =>
            {
                hud.loot.Take(tile.GetBelow<ShrineCharms>(inactive: true)!.charms[index]);
                hud.loot.Show([.. gift.Reward.Select(prize => (prize.Data1, (long)prize.Data2))], FocusOf(tile));
                done(true);
            });
        }
    }

    private void Heal(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonHeroAttrChangeRsp>(new UserDungeonHeroAttrChangeReq { SplotsId = (uint)step.Long0 }, done, answer =>
        {
            hud.ShowHealing(answer.CurHeroHp, FocusOf(tile));
            Tip.Show("Dungeon.Healed");
            done(true);
        });

    private void Fight(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonSplotBattleSpecialRsp>(new UserDungeonSplotBattleSpecialReq { SplotsId = (uint)step.Long0 }, done, answer =>
        {
            // There is no record of a fight that was won by an earlier request, whose answer got lost.
            if (answer.Data.Length > 0)
                Battles.Play(answer.Data, GoOn);
            else
                GoOn();

            void GoOn()
            {
                if (IsClosed)
                    return;

                BgMusicUtils.FadeInOutMusic(DungeonModule.Music);
                hud.ShowHealth(answer.CurHeroHp);
                if (!answer.IsWin)
                    Tip.Show("Dungeon.Repelled");
                done(answer.IsWin);
            }
        });
}
