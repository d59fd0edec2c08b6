/// <summary>The first script that runs, straight after the hot update. Corrections to the compiled client are installed here.</summary>
public sealed class CommonLibInitializer
{
    public void __Init()
    {
        GameCrashHelper.Instance.GameStart();
        PlayerPushes.Listen();
    }
}
