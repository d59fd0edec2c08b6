/// <summary>Lies on the word that the client shows for a dodge, and turns the wind beside it to the warrior's side.</summary>
public sealed class DodgeWind : ScriptComponent
{
    /// <summary>Is drawn for a warrior on the left.</summary>
    public Transform wind = null!;

    public override void OnEnabled()
    {
        if (Owner.GetAbove<BattleRecordPlayerWarrior>() is { } warrior)
            wind.LocalScale = new Vector3(warrior.GetGamerIndex() == Formation.OwnSide ? 1 : -1, 1, 1);
    }
}
