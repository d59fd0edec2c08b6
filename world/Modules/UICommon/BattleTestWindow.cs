/// <summary>The developers' window behind the key Y. It offers a battle of six against six, which the lobby carries out.</summary>
public sealed class BattleTestWindow
{
    public const string SparringWanted = "SparringWanted";

    public Button spar = null!;

    public void OnCreate()
    {
        spar.Owner.Active = Global.gameStatus == GameStatus.Playing;
        spar.Clicked.Add(() => EventCenter.Invoke(SparringWanted));
    }
}
