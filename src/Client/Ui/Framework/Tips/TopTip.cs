using System.Collections;
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Text;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;

/// <summary>
/// A banner that slides down from the top of the screen. Tips show one at a time, and each new one hurries those before it.
/// </summary>
public sealed class TopTip : Component
{
    public const float DefaultStayTime = 2;
    public const float ForverTime = 100000;
    public const float TweenDuration = 0.25f;
    public const string TemplatePath = "Preload/Common/TopTip";

    private const float ScrollSpeed = 200;
    private const float Hurry = 0.25f;

    private static readonly Vector2 HiddenAt = new(0, 78), ShownAt = new(0, -5);

    // The head is the tip on the screen.
    private static readonly Queue<TopTipData> _queue = [];
    private static ObjectPool? _pool;

    /// <summary>Called once, by a click on a tip. Only scripts set it.</summary>
    public static Action? _clickCallBack;

    public RectTransform panel = null!;

    /// <summary>As wide as the visible part of the text.</summary>
    public SceneObject mask = null!;
    public Button? clickBtn;

    private Text _textComponent = null!;
    private bool _mustHide;

    static TopTip() => GameLoop.Resetting += () =>
    {
        _queue.Clear();
        _pool = null;
        _clickCallBack = null;
    };

    public TopTipData? data
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            _textComponent.Content = value?.message ?? "";
            if (_textComponent.Get<Language>() is { } language)
                language.SetFont(language.font);
        }
    }

    public override void Created()
    {
        panel.AnchoredPosition = HiddenAt;
        _textComponent = this.GetBelow<Text>(inactive: true)!;
        clickBtn?.Clicked.Add(OnClick);
    }

    /// <summary>Shows a scrolling tip instead of a banner; the other arguments are not used.</summary>
    public static void Show(string? message, float staytime = DefaultStayTime, Action? clickCallBack = null) =>
        GlobalScrollingTips.Instance.ShowTips(message);

    /// <summary>Queues a banner, unless the same message is shown or waits.</summary>
    public static void ShowTopTip(string? message, float stayTime = DefaultStayTime)
    {
        if (_queue.Any(tip => tip.message == message))
            return;

        foreach (TopTipData earlier in _queue)
            earlier.stayTime *= Hurry;
        _queue.Enqueue(new TopTipData(message, Math.Max(0, stayTime), true));
        if (_queue.Count == 1)
            ShowNext();
    }

    /// <summary>Shows a banner outside the queue, until its <see cref="Hide"/>.</summary>
    public static TopTip? ShowForever(string? message) => Present(new TopTipData(message, DefaultStayTime, false));

    public static void ShowNext()
    {
        // A head that cannot be shown would never leave, and hold up all later tips.
        if (_queue.TryPeek(out TopTipData? head) && Present(head) == null)
            _queue.Clear();
    }

    public static TopTip? GetTopTip()
    {
        Init();
        SceneObject? tip = _pool?.Retrive();
        tip?.Transform.SetParent(CanvasSingleton.GetCanvas(), keepWorld: false);
        return tip?.Get<TopTip>();
    }

    /// <summary>Loads the template inside the call, unless that has been done.</summary>
    public static void Init()
    {
        if (_pool == null)
            InitTemplatePool(GameAssets.Load<SceneObject>(TemplatePath));
    }

    /// <summary>Loads the template ahead of time.</summary>
    public static IEnumerator Initialize()
    {
        if (_pool == null)
            yield return GameAssets.Fetch<SceneObject>(TemplatePath, request => InitTemplatePool(request.asset as SceneObject));
    }

    public static void InitTemplatePool(SceneObject? template)
    {
        if (template == null)
            Debug.LogError("TopTip.InitTemplatePool: the template is null");
        else
            _pool = new ObjectPool(template, 1, autoRecycle: false, dontDestoryOnLoad: true);
    }

    /// <summary>Cuts the stay short; a slide or a scroll that has begun still ends first.</summary>
    public void Hide()
    {
        if (Owner.Active && data != null)
            (data.stayTime, _mustHide) = (0, true);
    }

    public void UpdateMessage(string? value)
    {
        data?.message = value;
        _textComponent.Content = value ?? "";
    }

    private static TopTip? Present(TopTipData shown)
    {
        if (GetTopTip() is not { } tip)
            return null;

        tip.data = shown;
        tip._mustHide = false;
        RoutineProxy.StartWithoutStop(tip.Showing(shown));
        return tip;
    }

    private static void OnClick()
    {
        Action? callback = _clickCallBack;
        _clickCallBack = null;
        callback?.Invoke();
    }

    private static IEnumerator Stay(TopTipData shown, float share)
    {
        for (float since = GameClock.Now; GameClock.Now - since < shown.stayTime * share;)
            yield return null;
    }

    /// <summary>One showing from the pool back to the pool, so that a tip leaves once however often it is told to.</summary>
    private IEnumerator Showing(TopTipData shown)
    {
        RectTransform line = _textComponent.RectTransform;
        float window = ((RectTransform)mask.Transform).SizeDelta.X;
        float hidden = Math.Max(0, _textComponent.PreferredWidth - window);
        line.SizeDelta = line.SizeDelta with { X = window + hidden };
        _textComponent.Anchor = hidden > 0 ? Anchor.MiddleLeft : Anchor.MiddleCenter;

        yield return panel.TweenAnchoredPosition(ShownAt, TweenDuration);
        if (hidden > 0)
        {
            yield return Stay(shown, 0.5f);
            yield return line.TweenAnchoredPosition(new Vector2(-hidden, 0), hidden / ScrollSpeed).Ease(Ease.Linear);
        }

        yield return Stay(shown, hidden > 0 ? 0.5f : 1);
        while (!shown.autoHide && !_mustHide && this != null)
            yield return null;

        yield return panel.TweenAnchoredPosition(HiddenAt, TweenDuration);
        line.AnchoredPosition = Vector2.Zero;
        if (_queue.TryPeek(out TopTipData? head) && head == shown)
        {
            _queue.Dequeue();
            ShowNext();
        }

        _pool?.Recycle(Owner);
    }
}
