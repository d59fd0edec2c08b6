using System.Collections;
using Engine.Routines;
using Engine.Time;
using Engine.Tweening;

/// <summary>The chest below the stage. It tells how long it has been filling. A click opens it, and its gains fly to the purse.</summary>
public sealed class ChestPart : Part
{
    public const string Model = "chest";

    /// <summary>The constant that says after how many seconds the server puts no more in.</summary>
    public const string FullAfter = "HAND_UP_MAX_TIME";

    /// <summary>From the click until the lid is open.</summary>
    public const float OpeningSeconds = 0.5f;

    private const float RiseSeconds = 0.35f, ReadingSeconds = 0.9f, FlightSeconds = 0.45f;
    private const float GainHeight = 112, GainSpacing = 140;

    /// <summary>After so many seconds of filling it calls for a visit.</summary>
    private const long WorthOpening = 300;

    public required Button button;
    public required SceneObject shut;

    /// <summary>The parent of the open chest and of its gains.</summary>
    public required SceneObject stage;

    /// <summary>These two call for a visit.</summary>
    public required SceneObject light, point;
    public required Text clock;
    public required GainPart gainTemplate;
    public required PursePart purse;

    // The real time at which it was empty; null until the server has said so.
    private double? _emptiedAt;
    private bool _isOpening;

    public void OnCreate() => button.Clicked.Add(Open);

    public void OnEnabled()
    {
        EventCenter.AddListener(EventNames.LoginSuccess, Look);
        Shut();
        Look(null);
        ILBAUtils.ILBA_StartRoutineOnTarget(this, KeepTime());
    }

    public void OnDisabled() => EventCenter.RemoveListener(EventNames.LoginSuccess, Look);

    private void Look(object? unused) => ServerRequests.Ask<GetCampaignHandUpRewardRsp>(new GetCampaignHandUpRewardReq(), answer =>
    {
        if (sceneObject != null)
            SetClock(answer.HandUpTime);
    });

    private void Open()
    {
        if (_isOpening)
            return;

        _isOpening = true;
        purse.IsWaiting = true;
        ServerRequests.Ask<GetCampaignHandUpRewardRsp>(new GetCampaignHandUpRewardReq { RealTake = true }, OnOpened, Shut);
    }

    private void OnOpened(GetCampaignHandUpRewardRsp answer)
    {
        if (sceneObject == null || !sceneObject.ActiveInScene)
            return;

        if (answer.Reward is not { PrizeDataAry.Count: > 0 } reward)
        {
            Shut();
            Tip.Show("Lobby.ChestEmpty");
            return;
        }

        SetClock(0);
        ILBAUtils.ILBA_StartRoutineOnTarget(this, Give([.. reward.PrizeDataAry]));
    }

    private IEnumerator Give(RewardData[] prizes)
    {
        yield return DynamicSpine.CreateWithParent(stage.Transform).Play(DynamicSpineConfig.CreateByName(Model), isDestroyOnFinish: false);
        shut.Active = false;
        yield return Wait.Seconds(OpeningSeconds);

        AudioPlayer.Play("UI_reward.ogg");
        SceneObject[] gains = [.. prizes.Select((prize, index) => Raise(prize, (index - (prizes.Length - 1) / 2f) * GainSpacing))];
        yield return Wait.Seconds(RiseSeconds + ReadingSeconds);

        // The controller has one goal at a time, so each gain waits for the flight before it.
        foreach ((RewardData prize, SceneObject gain) in prizes.Zip(gains))
        {
            NoticeController.Instance.obj = purse.PlaceOf((ITEM_TYPE)prize.Data1);
            NoticeController.Instance.Reward(gain);
            gain.Transform.TweenScale(new Vector3(0.6f), FlightSeconds);
            yield return Wait.Seconds(FlightSeconds);
            purse.IsWaiting = false;
        }
        yield return Wait.Seconds(FlightSeconds);
        Shut();
        shut.Transform.TweenPunchScale(new Vector3(0.12f, -0.12f, 0), RiseSeconds);
    }

    private SceneObject Raise(RewardData prize, float x)
    {
        SceneObject gain = ObjectUtils.InstantiateObjectAndSetToRaw(gainTemplate.sceneObject, stage.Transform);
        On<GainPart>(gain).Show(prize);
        gain.Transform.LocalScale = Vector3.Zero;
        gain.Transform.TweenScale(Vector3.One, RiseSeconds).Ease(Ease.OutBack);
        gain.Transform.TweenLocalPosition(new Vector3(x, GainHeight, 0), RiseSeconds).Ease(Ease.OutCubic);
        return gain;
    }

    private void Shut()
    {
        if (sceneObject == null)
            return;

        purse.IsWaiting = false;
        ObjectUtils.DisposeChildBehaviour(stage.Transform);
        shut.Active = true;
        _isOpening = false;
    }

    private void SetClock(long seconds)
    {
        _emptiedAt = GameClock.RealNow - seconds;
        ShowTime();
    }

    private IEnumerator KeepTime()
    {
        Wait second = Wait.RealSeconds(1);
        while (true)
        {
            // A battle covers the lobby.
            while (BattleDataSystemUtils.IsBattleFight)
                yield return null;

            ShowTime();
            yield return second;
        }
    }

    private void ShowTime()
    {
        long seconds = Math.Min((long)(GameClock.RealNow - _emptiedAt ?? 0), ConstConfigManager.Instance.GetUIntFirstParam(FullAfter));
        clock.Content = TimeSpan.FromSeconds(seconds).ToString();
        light.Active = seconds >= WorthOpening;
        point.Active = light.Active;
    }
}
