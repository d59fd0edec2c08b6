/// <summary>A guide of one step, which also locks the entries and lists the events that it hears.</summary>
public sealed class GuideDemo : ScriptComponent
{
    private const int Greyed = 0, Hidden = 1, MostEvents = 11;

    private static readonly string[] Heard =
    [
        EventNames.SystemGuideActive, EventNames.SystemGuideActiveModule, EventNames.SystemGuideUnOpenTip, EventNames.SystemGuideActionOpen,
    ];

    public GuideActionModeItem[] Entries = [];
    public GuideTriggerItem Target = null!;
    public GuideItemShow Hint = null!;
    public Text Events = null!;

    private readonly List<string> _lines = [];
    /// <summary>
    /// Keeps the very delegates that were added, because removal has to name the same ones; a
    /// lambda written anew would not be equal.
    /// </summary>
    private readonly Dictionary<string, Action<object?>> _listeners = [];

    public override void OnCreate()
    {
        foreach (string name in Heard)
        {
            _listeners[name] = argument => Hear(name, argument);
            EventCenter.AddListener(name, _listeners[name]);
        }
        foreach (GuideActionModeItem entry in Entries)
            entry.AddControllClickBtnListener(() => Write("Entered", entry.Name));
        Hint.SetWaitShowTimeAndFadeInTime(waitShowTime: 1, fadeInTime: 0.5f);
    }

    public override void OnDestroyed()
    {
        foreach (var (name, listener) in _listeners)
            EventCenter.RemoveListener(name, listener);
    }

    public void Open() => Array.ForEach(Entries, entry => entry.RemoveIniteState());

    public void Lock(bool hides) => Array.ForEach(Entries, entry => entry.SetIniteState(hides ? Hidden : Greyed));

    private void Hear(string name, object? argument)
    {
        // A component is shown by its name, and any other argument as text, so the number 3 reads
        // "entry 3".
        Write(name, argument is Component sender ? sender.Name : $"entry {argument}");
        // Holds for whichever of the heard events brings the entry. One with an id of 2 is greyed
        // at once, while one with an id of 1 is not locked here.
        if (argument is GuideActionModeItem { SystemIniteId: > 1 } entry)
        {
            entry.SetIniteState(Greyed);
        }
        else if (argument is GuideTriggerItem)
        {
            // Any trigger item brings up the hint, but it is the button of Target that puts it
            // away.
            Hint.Fade();
            Target.AddListener(Target.Get<Button>(), Hint.Deactive);
        }
    }

    private void Write(string what, string who)
    {
        // An entry takes two lines of text, so eleven of them fill 22; with a twelfth, the oldest
        // drops out of view.
        _lines.Add($"<color=#FFDD94>{what}</color>\n    {who}");
        Events.Content = string.Join('\n', _lines.TakeLast(MostEvents));
    }
}
