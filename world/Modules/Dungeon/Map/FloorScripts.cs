using Protocol;
using static DungeonMapCommonVariableNames;
using Context = DungeonTileActionExecContext;

/// <summary>
/// The functions and conditions that a floor's triggers call. A function that waits for a window or the server interrupts its list of
/// events, keeps taps off the map, and goes on with the list when all went well. An event names its spot in <c>Long0</c>.
/// </summary>
public sealed class FloorScripts(DungeonMapController map, FloorHudPart hud, UserDungeonItemDetailRsp detail, Action<uint> descend)
{
    /// <summary>
    /// Conditions: the walker stands next to the tile; the thing authored on "InState||x,y" has the state <c>IntValue</c>.
    /// </summary>
    public const string IsBeside = nameof(IsBeside), InState = nameof(InState);

    /// <summary>A function: the goals are counted anew.</summary>
    public const string CountGoals = nameof(CountGoals);

    /// <summary>The state of a thing that has been removed.</summary>
    public const int Gone = -1;

    private DungeonTile[]? _things;
    private int _waits;

    private bool IsClosed => map == null || map.EventExecContext.Destroyed;

    public void Register()
    {
        map.RegisterRtCondition(IsBeside, (context, tile, _) => AreNeighbors(context, context.RoleController.CurrentCellPos, tile.Pos));
        map.RegisterRtCondition(InState, (_, _, condition) => StateOf(condition!.StringValue!.Split("||")[1]) == condition.IntValue);
        map.RegisterRtFunction(CountGoals, (_, _, _) =>
        {
            hud.Refresh();
            return true;
        });
        map.RegisterNpcEntityFunction(Patrol.EntityType, "Init", (context, _, entity) => Patrol.Start(context, entity, () => _waits > 0));

        Waiting("PlayScenario", (_, step, done) => Tell(step, _ => done(true)));
        Waiting("OptionSelect", Choose);
        Waiting("Help", (_, step, done) => Dialog.Tell("Dungeon.Signpost", Words.Of(step.String0), () => done(true)));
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

    private static void Tell(DungeonTileEvent step, Action<object?> onClose) => UIManager.OpenWinDirectly(
        DungeonModule.StoryId, onClose, new ParamDataBusFull { String0 = step.String0, String1 = step.String1 });

    private int StateOf(string cell)
    {
        _things ??= [.. map.MapAssetsHolder!.GetAllBelow<DungeonTile>(inactive: true).Where(tile => tile.SubTiles.Count > 0)];
        DungeonTile? thing = Array.Find(_things, tile => tile != null && !tile.__removed && tile.SourcePosString == $"{cell};");
        return thing?.CurrentState ?? Gone;
    }

    private void Waiting(string name, Action<DungeonTile, DungeonTileEvent, Action<bool>> begin) =>
        map.RegisterRtFunction(name, (_, tile, step) =>
        {
            IDisposable? taps = map.HoldClicks();
            _waits++;
            try
            {
                begin(tile, step, Done);
            }
            catch
            {
                Done(false);
                throw;
            }
            return false;

            void Done(bool goesOn)
            {
                if (taps == null || IsClosed)
                    return;

                taps.Dispose();
                taps = null;
                _waits--;
                if (goesOn)
                    map.TriggerCellEvent_SpecNext(tile, step, start: 0, count: -1);
            }
        });

    private void Ask<TAnswer>(IMessage request, Action<bool> done, Action<TAnswer> onSuccess) where TAnswer : IMessage =>
        ServerRequests.Ask<TAnswer>(request, answer =>
        {
            if (!IsClosed)
                onSuccess(answer);
        }, () => done(false));

    private void Choose(DungeonTile tile, DungeonTileEvent step, Action<bool> done) => Tell(step, answer =>
    {
        done(true);
        if (IsClosed || answer is not int number)
            return;
        map.PushIntValue(CURRENT_OPTION_SELECT_RESULT, number);
        map.TriggerCellEvent(tile, DungeonTileTriggerType.TILE_EVENT_END);
    });

    private void OpenChest(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonSplotTakeRewardRsp>(new UserDungeonSplotTakeRewardReq { SplotsId = (uint)step.Long0 }, done, answer =>
        {
            if (answer.Reward is { } reward)
                hud.ShowLoot(reward.PrizeDataAry.Select(prize => ((uint)prize.Data1, (long)prize.Data2)));
            else
                Words.Tip("Dungeon.Emptied");
            done(true);
        });

    private void ChooseCharm(DungeonTile tile, DungeonTileEvent step, Action<bool> done)
    {
        uint spot = (uint)step.Long0;
        if (detail.RelicsIds.Contains(spot))
        {
            Words.Tip("Dungeon.Emptied");
            done(true);
            return;
        }

        UIManager.OpenWinDirectly(DungeonModule.ShrineId, Take, new ParamDataBusFull { uInt0 = spot });

        void Take(object? choice)
        {
            if (IsClosed || choice is not DUNGEON_REWARD_CONF gift)
            {
                done(false);
                return;
            }

            Ask<UserDungeonChoiseRelicRsp>(new UserDungeonChoiseRelicReq { SplotsId = spot, RelicsId = gift.Id }, done, _ =>
            {
                hud.ShowLoot(gift.Reward.Select(prize => (prize.Data1, (long)prize.Data2)));
                done(true);
            });
        }
    }

    private void Heal(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonHeroAttrChangeRsp>(new UserDungeonHeroAttrChangeReq { SplotsId = (uint)step.Long0 }, done, answer =>
        {
            hud.ShowHealth(answer.CurHeroHp);
            Words.Tip("Dungeon.Healed");
            done(true);
        });

    private void Fight(DungeonTile tile, DungeonTileEvent step, Action<bool> done) =>
        Ask<UserDungeonSplotBattleSpecialRsp>(new UserDungeonSplotBattleSpecialReq { SplotsId = (uint)step.Long0 }, done, answer =>
        {
            // There is no record of a fight that was won by an earlier request, whose answer got lost.
            if (answer.Data is { Length: > 0 })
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
                    Words.Tip("Dungeon.Repelled");
                done(answer.IsWin);
            }
        });
}
