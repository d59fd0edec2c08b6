/// <summary>Starts the module that the other sample stands on.</summary>
public sealed class BaseRoot
{
    public void __Init() => Debug.Log("sample: base started");
}
