using static CommonLibInitializer;

/// <summary>Counts clicks in a label.</summary>
public sealed class Counter : View
{
    public Text? label;
    public Button? button;
    public Partner? partner;
    public List<int> clicks = [];

    public void OnCreate()
    {
        Tell($"created beside {partner?.Name}");
        button?.Clicked.Add(() => Tell("listened"));
    }

    public void OnEnabled() => Tell("enabled");

    public void OnStart() => Tell("started");

    public void OnDisabled() => Tell("disabled");

    public void Count()
    {
        clicks.Add(clicks.Count);
        ILBAUtils.ILBA_SetTextSafe(this, nameof(label), $"{clicks.Count} clicks");
    }

    public void Fail() => throw new InvalidOperationException("the counter broke");
}
