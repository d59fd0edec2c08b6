using static CommonLibInitializer;

/// <summary>A window, which fails to open without a text.</summary>
public sealed class Letter : View
{
    public void OnOpen(ParamDataBusFull data) => Tell($"opened with {data.String0}");

    public void Freeze(bool isFreeze) => Tell(isFreeze ? "frozen" : "thawed");

    public void OnFirstRender() => Tell("rendered");

    public void OnBlockComplete() => Tell("ready");

    public void Unfold() => Tell("unfolded");

    public void Burn() => Tell("burnt");
}
