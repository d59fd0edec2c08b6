/// <summary>A part that writes itself anew while it is shown: when the language changes, or one of its keys in the player's data.</summary>
public abstract class LivePart : Part
{
    protected abstract string[] Keys { get; }

    public virtual void OnEnabled()
    {
        Language.Changed += Refresh;
        foreach (string key in Keys)
            G.S.DataSystem.AddDataChangeListener(key, OnDataChanged);
        Refresh();
    }

    public virtual void OnDisabled()
    {
        Language.Changed -= Refresh;
        foreach (string key in Keys)
            G.S.DataSystem.RemoveDataChangeListener(key, OnDataChanged);
    }

    protected abstract void Refresh();

    private void OnDataChanged(object? value) => Refresh();
}
