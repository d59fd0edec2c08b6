/*
 * Checks the helpers in BattleDataSystemUtils that turn a battle record round, compute its final
 * HP, split damage and time the mask. The record tests share Record, which builds the same small
 * battle with the side numbers given, so the version seen by the other player is simply a second
 * call with the numbers exchanged.
 */
using glib;
using Pbdef;
using Protocol;
using static BattleDataSystemUtils;

namespace Client.Tests;

public sealed class RecordAccessTests : ClientTest
{
    private const ulong First = 10, Second = 20;

    /// <summary>
    /// Player 20 is side 2 in the stored record, so the result must equal one built with the sides
    /// exchanged. Comparing the bytes of the whole message catches a side number left unchanged in
    /// any part that Record fills.
    /// </summary>
    [Theory]
    [InlineData(First, 1, 2)]
    [InlineData(Second, 2, 1)]
    public void The_local_player_is_side_one_everywhere_in_a_record(ulong player, uint first, uint second)
    {
        G.S.DataSystem.Set("uid", player);

        Assert.Equal(Record(first, second).ToByteArray(), ChangeRecordData(Record(1, 2).ToByteArray())!.ToByteArray());
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void The_last_hp_is_the_same_from_either_side(uint first, uint second)
    {
        uint[] lastHp = [];

        GetLastRecordDataState(Record(first, second), (a, b) => lastHp = [HpOf(a), HpOf(b)]);

        // The healing comes before the blow, and is lost on one who is well; the counter-attack is small beside a boss's HP.
        Assert.Equal([uint.MaxValue - 7, 60], lastHp);

        static uint HpOf(object side) => ((RepeatedField<NormalBattleGamerFormationWarrior>)side)[0].CurrentHp;
    }

    /// <summary>
    /// The time is the same at 0 and at 1.5, and at 12 it stops at 0 instead of turning negative.
    /// </summary>
    [Theory]
    [InlineData(0, 0.2f)]
    [InlineData(1.5f, 0.2f)]
    [InlineData(12, 0)]
    public void The_mask_fades_faster_with_the_battle_but_never_backwards(float speed, float seconds)
    {
        BattleRecordPlayerTimelineContext.SetTimelineScale(speed);

        Assert.Equal(seconds, GetBlackMaskFadeOutTimeByBatlteTimeScale(), 0.001f);
    }

    /// <summary>
    /// -100 / 3 is cut to -33, and the last index takes what is left: -100 + 66 = -34.
    /// </summary>
    [Fact]
    public void Shares_add_up_to_the_whole() =>
        Assert.Equal([-33, -33, -34], Enumerable.Range(0, 3).Select(index => GetSettleTargetByIndex(null, -100, index, 3)));

    /// <summary>
    /// Puts the side numbers into many kinds of message, nested ones included, because each holds
    /// its own copy that has to be changed.
    /// </summary>
    private static NormalBattleRecordData Record(uint first, uint second)
    {
        var blow = new NormalBattleDefender
        {
            Defender = new() { WarriorPos = At(second), DataChange = new() { HpDelta = -40 } },
            CounterAttk = new() { CounterAttkData = new() { HpDelta = -7 } },
        };
        var action = new NormalBattleSkillStepAction
        {
            Attacker = new() { WarriorPos = At(first) },
            Damage = new() { DefenderList = { blow } },
            InstantActions = new() { Effects = { Healing() }, GroupEffects = { new() { Effects = { Healing() } } } },
            AdditionalHitActions = { new() { Attacker = new() { WarriorPos = At(second) } } },
        };
        return new()
        {
            GamerA = Gamer(First, first, uint.MaxValue),
            GamerB = Gamer(Second, second, 100),
            PreStartActions = new() { Effects = { Healing() } },
            PreStartPassiveSkills =
                new() { PassiveSkills = { new() { Warrior = At(first), InstantActions = new() { Effects = { Healing() } } } } },
            StepList = { new() { Action = action }, new() { CombinedAttackData = { new() { GamerIndex = first } } } },
        };

        // Side 3 belongs to neither player, so it must come through an exchange of 1 and 2
        // unchanged.
        NormalBattleInstantAction Healing() =>
            new() { Id = 2, P1 = 25, TimePoint = 9, Warriors = { At(second), At(3) }, AidWarrior = At(first) };

        static NormalBattleStepWarriorPos At(uint side) => new() { GamerIndex = side, WarriorPos = 1 };

        static NormalBattleGamer Gamer(ulong id, uint side, uint hp) => new()
        {
            GamerId = id,
            GamerIndex = side,
            GamerFormation = new() { WarriorList = { new() { PosInFormation = 1, CurrentHp = hp, MaxHp = hp } } },
        };
    }
}
