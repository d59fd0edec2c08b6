/// <summary>Makes the red point beside it watch custom keys, which a template alone cannot.</summary>
public sealed class RedPointWatchDemo : ScriptComponent
{
    public string[] Keys = [];

    public override void OnStart()
    {
        var listener = this.Get<UINewMsgHintListener>()!;
        Array.ForEach(Keys, listener.SetCustomKeyTypesAndAddListener);
        listener.ActiveInspection();
    }
}
