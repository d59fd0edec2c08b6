/// <summary>Names of game modules.</summary>
public static class GameModuleNames
{
    public const string LobbyMain = "LobbyMain";
}
