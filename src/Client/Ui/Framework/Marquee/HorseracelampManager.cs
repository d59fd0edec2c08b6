using System.Numerics;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>
/// The marquee: a bar that shows announcements one at a time. Each line rises in, scrolls if it is too wide, dwells, and rises out
/// with the next one. Lines move in the window's own space, so the bar may be moved or rescaled while they run. They wait while it is
/// switched off, and the one that was on show begins anew.
/// </summary>
public sealed class HorseracelampManager : Component
{
    private const float IdleSeconds = 5;

    /// <summary>The line template, with its <see cref="Horseracelampitem"/>.</summary>
    public Text m_txtitem = null!;

    /// <summary>Marks where the left end of a new line starts, below the window.</summary>
    public RectTransform m_itemCountent = null!;
    public Text? m_hinttxt;

    /// <summary>The window in which lines are seen; its pivot is its centre.</summary>
    public RectTransform go = null!;
    public SceneObject? m_bgImg;

    /// <summary>The decoration of highlighted messages.</summary>
    public SceneObject? m_countent;

    /// <summary>The bar is busy with a line, or with the wait after the last one.</summary>
    public bool isScrolling;

    /// <summary>The seconds that a line takes to rise.</summary>
    public float upspeed = 0.4f;

    private readonly List<TextInfo> strlist = [];
    private float gowidth, itemy;
    private Vector3 m_countentPos;
    private SceneObject? oldgame;
    private Horseracelampitem? item;
    private int indexer;
    private bool isSet;

    public override void Enabled()
    {
        if (strlist.Count > 0)
            Agreatattempt();
    }

    public override void FirstFrame() => Init();

    public override void Disabled()
    {
        if (item == null)
            return;

        strlist.Insert(0, item.textInfo!);

        // The line lasts until the end of the frame, and its time may be over in this very one.
        item.StopTime();
        Destroy(item.Owner);
        TimeClockManager.RemoveWait(indexer);
        (oldgame, isScrolling) = (null, false);
    }

    public override void Destroying() => TimeClockManager.RemoveWait(indexer);

    /// <summary>Measures the bar.</summary>
    public void Init()
    {
        m_countentPos = go.PointToLocal(m_itemCountent.Position);
        itemy = Math.Abs(m_countentPos.Y);
        gowidth = go.Rect.Width;
    }

    /// <summary>Queues a message; <paramref name="isJump"/> puts it before those that wait.</summary>
    public void RunningTheLantern(string? str, uint type, bool isJump)
    {
        if (string.IsNullOrEmpty(str))
            return;

        ObjectUtils.SetSceneObjectActiveStateSafe(true, go, m_bgImg);
        strlist.Insert(isJump ? 0 : strlist.Count, new TextInfo { msg = str, type = type });
        if (!isScrolling && IsLive)
            Agreatattempt();
    }

    /// <summary>Ends the highlight: the next line comes without the decoration.</summary>
    public void Stop()
    {
        isSet = false;
        if (item == null || item.textInfo?.type == TextInfo.EndOfHighlightType)
            ObjectUtils.SetSceneObjectActiveStateSafe(false, m_countent);
    }

    /// <summary>Takes back a line whose time is over.</summary>
    internal void Agreatattempt(SceneObject game)
    {
        oldgame = game;
        MessageProcessing();
    }

    private void MessageProcessing()
    {
        if (strlist.Count > 0)
        {
            Agreatattempt();
            return;
        }

        TimeClockManager.RemoveWait(indexer);
        indexer = TimeClockManager.AddWait(IdleSeconds, NoMessageProcessing);
    }

    /// <summary>Lets the last line rise out, and the first that waits rise in.</summary>
    private void Agreatattempt()
    {
        isScrolling = true;
        Init();
        SceneObject? leaving = oldgame;
        oldgame = null;
        if (leaving != null)
            Raise(leaving.Transform).OnComplete(() => DestroyToSceneObj(leaving));
        Operate();
    }

    private void Operate()
    {
        TextInfo message = strlist[0];
        strlist.RemoveAt(0);
        if (isSet || message.type == TextInfo.HighlightType)
            SetCountentActiveStateSafe();
        else
            ObjectUtils.SetSceneObjectActiveStateSafe(false, m_countent);

        Text line = Copy(m_txtitem.Owner, go).Get<Text>()!;
        line.Owner.Active = true;
        line.Content = message.msg;
        var place = (RectTransform)line.Transform;
        place.Size = new Vector2(line.PreferredWidth, place.Size.Y);
        place.Pivot = new Vector2(1, 0.5f);
        place.LocalPosition = m_countentPos + Vector3.UnitX * place.Size.X;

        item = line.Get<Horseracelampitem>()!;
        item.RefreshUI(message);
        Raise(place).OnComplete(TextMove);
    }

    private void SetCountentActiveStateSafe()
    {
        isSet = true;
        ObjectUtils.SetSceneObjectActiveStateSafe(true, m_countent);
    }

    private void DestroyToSceneObj(SceneObject line) => Destroy(line);

    private void TextMove() => item!.Move(gowidth);

    private void NoMessageProcessing()
    {
        if (strlist.Count > 0)
        {
            Agreatattempt();
            return;
        }

        // Hiding the window may switch off the bar itself, which would keep a line that is on show.
        Destroy(oldgame);
        (oldgame, item) = (null, null);
        isScrolling = false;
        ObjectUtils.SetSceneObjectActiveStateSafe(false, go, m_bgImg);
    }

    private Tween Raise(Transform line) => line.TweenLocalPosition(TweenAxis.Y, line.LocalPosition.Y + itemy, upspeed);
}
