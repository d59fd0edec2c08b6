/// <summary>How far the player has come.</summary>
public enum GameStatus
{
    Login = 0,
    Loading = 1,
    Playing = 2,
}
