using Engine.Graphics;
using Engine.Input;

/// <summary>What stays around the pages: their list, title and explanation, and the keys that turn them.</summary>
public sealed class GalleryFrame : ScriptComponent
{
    private const float CostSeconds = 0.5f;

    public List<Page> Pages = [];
    public ScrollView List = null!;
    public Text Title = null!, Explanation = null!, Command = null!, Cost = null!;
    public RectTransform Stage = null!, FullStage = null!;
    public SceneObject Enlarge = null!;

    private int _index = -1;
    private RectTransform? _shown;
    private long _timesDrawn;

    public static string PathOf(string page) => $"Gallery/{page}/Page";

    public override void OnCreate()
    {
        foreach (var (index, page) in Pages.Index())
            page.Entry.Changed.Add(isOn => TurnTo(isOn ? index : _index));
        CallLater(ShowCost, CostSeconds, CostSeconds);
    }

    public override void OnFrame()
    {
        if (Keys.WentDown(Key.PageDown))
            TurnTo((_index + 1) % Pages.Count);
        else if (Keys.WentDown(Key.PageUp))
            TurnTo((_index + Pages.Count - 1) % Pages.Count);
        else if (Keys.WentDown(Key.Escape))
            Leave();
    }

    /// <summary>Any other name, as the empty one, shows the first page.</summary>
    public void Show(string name) =>
        TurnTo(Math.Max(0, Pages.FindIndex(page => page.Name.Equals(name, StringComparison.OrdinalIgnoreCase))));

    /// <summary>Lets a page that is a whole screen cover the window, or puts it back on the stage.</summary>
    public void SetFullSize(bool isFull)
    {
        FullStage.Owner.Active = isFull;
        Stage.Parent!.Owner.Active = !isFull;
        if (_shown != null && Pages[_index].IsScreen)
            _shown.SetParent((isFull ? FullStage : Stage).FindChild("Screen"), false);
    }

    private void TurnTo(int index)
    {
        if (index == _index)
            return;

        Leave();

        // It is destroyed after the frame has been drawn.
        _shown?.Owner.Active = false;
        Destroy(_shown?.Owner);
        var page = Pages[index];
        var template = GameAssets.Load<SceneObject>(PathOf(page.Name));
        if (_index >= 0)
            GameAssets.Unload(PathOf(Pages[_index].Name));

        _index = index;
        _shown = template == null ? null : (RectTransform)Copy(template, page.IsScreen ? Stage.FindChild("Screen") : Stage).Transform;
        Title.Content = page.Title;
        Explanation.Content = page.Explanation;
        Command.Content = $"./play --gallery {page.Name}";
        page.Entry.IsOn = true;
        Enlarge.Active = page.IsScreen;
        Reveal(page.Entry.RectTransform);
        GameConsole.Info($"Gallery page {page.Name}");
    }

    private void Leave()
    {
        UIManager.CloseAllWinWithOutBottom();
        SetFullSize(false);
    }

    /// <summary>Scrolls no further than it takes to show the entry and its neighbours.</summary>
    private void Reveal(RectTransform entry)
    {
        var content = List.Content!;
        float middle = -entry.AnchoredPosition.Y, margin = 2 * entry.Rect.Height, view = List.Viewport!.Rect.Height;
        float top = Math.Clamp(content.AnchoredPosition.Y, middle + margin - view, middle - margin);
        content.AnchoredPosition = content.AnchoredPosition with { Y = Math.Clamp(top, 0, Math.Max(0, content.Rect.Height - view)) };
    }

    private void ShowCost()
    {
        // Writing this line draws one picture itself.
        bool rests = Picture.TimesDrawn - _timesDrawn <= 1;
        _timesDrawn = Picture.TimesDrawn;
        Cost.Content = rests ? "At rest: nothing is drawn" : $"{Picture.DrawCalls} draw calls";
    }

    /// <summary>One line of the list.</summary>
    [Authored]
    public sealed class Page
    {
        public string Name = "", Title = "", Explanation = "";
        public bool IsScreen;
        public Toggle Entry = null!;
    }
}
