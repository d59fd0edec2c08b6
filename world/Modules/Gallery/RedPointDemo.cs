/// <summary>Lets a toggle set and clear one hint.</summary>
public sealed class RedPointDemo : ScriptComponent
{
    public string Key = "";

    public bool IsSet
    {
        get;
        set
        {
            field = value;
            NewMsgHintDataPopulator.PopulateCustomHintData(Key, value ? 1u : 0u);
        }
    }
}
