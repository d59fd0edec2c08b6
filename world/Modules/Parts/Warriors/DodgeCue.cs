/// <summary>Lies on the word that the client shows for a dodge, and has the warrior under it leap aside.</summary>
public sealed class DodgeCue : ScriptComponent
{
    /// <summary>Is drawn for a warrior on the left.</summary>
    public Transform wind = null!;

    public override void OnEnabled()
    {
        if (Owner.GetAbove<Puppeteer>() is not { } puppeteer)
            return;

        puppeteer.Dodge();
        wind.LocalScale = new Vector3(puppeteer.warrior.GetGamerIndex() == Formation.OwnSide ? 1 : -1, 1, 1);
    }
}
