using Engine.Assets;
using Engine.Scene;
using Engine.Time;

/// <summary>A development aid: gives a test scene the frame rate and the global assets that the game's start would.</summary>
[BuiltInOnly]
public sealed class TestScene : Component
{
    public override void Created() => GameClock.TargetFrameRate = Config.TargetFrameRate;

    public override void FirstFrame()
    {
        RunRoutine(Global.assets.PreLoadAssets());
        RunRoutine(Global.assets.LoadAssets());
    }
}
