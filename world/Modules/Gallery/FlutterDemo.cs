/// <summary>Starts the flights and counts the coins that arrive. It plays each kind once when the page opens.</summary>
public sealed class FlutterDemo : ScriptComponent
{
    public UIFlutterEffect[] Coins = [];
    public Text Amount = null!;
    public UIFlutterEffect Carrier = null!;
    public SceneObject Peach = null!;
    public UIMazeFlutterEffect Rune = null!;

    private int _collected;

    public override void OnStart()
    {
        Collect();
        Pack();
        Toss();
    }

    public void Collect()
    {
        foreach (UIFlutterEffect coin in Coins)
        {
            // The end callback of an earlier flight has switched the coin off, so it must be
            // active again before it plays.
            coin.Owner.Active = true;
            coin.SetEndEventCallBack(() => coin.Owner.Active = false);
            coin.SetTriggerEventCallBack(() =>
            {
                // Counts at the trigger event instead of at the end of the flight. Three coins
                // take the total from 0 to 150, and a second round goes on from there.
                _collected += 50;
                Amount.Content = $"{_collected}";
            });
            coin.PlayAnima();
        }
    }

    public void Pack()
    {
        // While the carrier still holds a child the call does nothing, so no second peach is
        // stacked on the first.
        if (Carrier.Transform.ChildCount > 0)
            return;

        ObjectUtils.InstantiateObjectAndSetToRaw(Peach, Carrier.Transform);
        Carrier.PlayDirectAnima();
    }

    public void Toss()
    {
        ((RectTransform)Rune.Transform).AnchoredPosition = new Vector2(RandomSource.Shared.Range(-80f, 80), 85);
        Rune.PlayAnima(null);
    }
}
