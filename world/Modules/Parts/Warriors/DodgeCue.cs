/// <summary>Lies on the word that the client shows for a dodge, and has the warrior under it leap aside.</summary>
public sealed class DodgeCue : ScriptComponent
{
    public override void OnStart() => Owner.GetAbove<Puppeteer>()?.Dodge();
}
