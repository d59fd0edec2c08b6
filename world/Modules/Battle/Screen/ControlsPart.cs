/// <summary>Speed, skip and pause, and the question that a pause asks. The speed is remembered for each player.</summary>
public sealed class ControlsPart : Part
{
    public static readonly string[] SpeedNames = ["x1", "x1.5", "x2.5", "x5", "x8"];

    public required Button speed, skip, pause, resume, confirmSkip;

    /// <summary>The second is on the lit face, which shows at any speed but the normal one.</summary>
    public required Text speedName, litSpeedName;
    public required SceneObject litSpeed, question;

    private Replay? _replay;
    private int _step;

    public void OnCreate()
    {
        speed.Clicked.Add(SpeedUp);
        skip.Clicked.Add(Skip);
        confirmSkip.Clicked.Add(Skip);
        pause.Clicked.Add(TogglePause);
        resume.Clicked.Add(TogglePause);
    }

    /// <summary>Null when there is nothing left to steer.</summary>
    public void Steer(Replay? replay)
    {
        _replay = replay;
        _step = Math.Clamp(UserPrefs.GetInt(BattleDataSystemUtils.BattleSpeedKey), 0, SpeedNames.Length - 1);
        question.Active = false;
        Apply();
    }

    public void TogglePause()
    {
        question.Active = _replay != null && !question.Active;
        Apply();
    }

    private void SpeedUp()
    {
        _step = (_step + 1) % SpeedNames.Length;
        UserPrefs.SetInt(BattleDataSystemUtils.BattleSpeedKey, _step);
        UserPrefs.Save();
        Apply();
    }

    private void Skip()
    {
        question.Active = false;
        Apply();
        _replay?.Skip();
        _replay = null;
    }

    private void Apply()
    {
        speedName.Content = SpeedNames[_step];
        litSpeedName.Content = SpeedNames[_step];
        litSpeed.Active = _step > 0;
        _replay?.SetTimeScale(question.Active ? 0 : BattleDataSystemUtils.GetBattleSpeedByIndex(_step));
    }
}
