using Engine.Scene;
using Engine.UI;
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

/// <summary>Has the field for its owner at another place than a <see cref="View"/>.</summary>
public sealed class Partner
{
    public Counter? counter;
    public SceneObject? sceneObject;

    public string Name => sceneObject!.Name;

    public void OnFrame() => Tell("partner frame");
}

/// <summary>A script that is a component itself.</summary>
public sealed class Spinner : ScriptComponent
{
    public int Speed;

    public override void OnCreate() => Tell($"spins at {Speed}");
}
