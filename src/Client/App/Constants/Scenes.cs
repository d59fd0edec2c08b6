/// <summary>Names of the scenes.</summary>
public static class Scenes
{
    public const string GameMain = "GameMain";
    public const string GameLogin = "GameLogin";
    public const string GameLobby = "GameLobby";
}
