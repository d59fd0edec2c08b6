/// <summary>Names of the game modules' event buses.</summary>
public static class GameModuleEventBridgeNames
{
    public const string LobbyMain = "";
}
