using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>One line of the marquee: scrolls until its end can be read, dwells, and hands itself back to the bar.</summary>
public sealed class Horseracelampitem : Component
{
    private const float UnitsASecond = 80, HighlightUnitsASecond = 40;
    private const float HighlightDelay = 5, DwellSeconds = 3;

    /// <summary>The bar that owns the line.</summary>
    public HorseracelampManager text = null!;

    private float txtWidth, gowidth, time;
    private int timeIndex, next_timeIndex;

    public TextInfo? textInfo { get; private set; }

    public override void Destroying() => StopTime();

    /// <summary>A line that came while its window was hidden has run all the same.</summary>
    public override void Discarded() => StopTime();

    public void RefreshUI(TextInfo textInfo) => this.textInfo = textInfo;

    /// <summary>Starts the line's time in a window of that width.</summary>
    public void Move(float gowid)
    {
        bool isHighlighted = textInfo?.type == TextInfo.HighlightType;
        text.isScrolling = true;
        txtWidth = this.Get<Text>()!.PreferredWidth;
        gowidth = gowid;
        time = (txtWidth - gowidth) / (isHighlighted ? HighlightUnitsASecond : UnitsASecond);

        TimeClockManager.RemoveWait(timeIndex);
        if (isHighlighted)
            timeIndex = TimeClockManager.AddWait(HighlightDelay, OnTimeEndCallBack);
        else
            OnTimeEndCallBack();
    }

    internal void StopTime()
    {
        TimeClockManager.RemoveWait(timeIndex);
        TimeClockManager.RemoveWait(next_timeIndex);
    }

    private void OnTimeEndCallBack()
    {
        if (txtWidth > gowidth)
            Transform.TweenLocalPosition(TweenAxis.X, gowidth / 2, time).Ease(Ease.Linear).OnComplete(OnNextStep);
        else
            OnNextStep();
    }

    private void OnNextStep()
    {
        TimeClockManager.RemoveWait(next_timeIndex);
        next_timeIndex = TimeClockManager.AddWait(DwellSeconds, OnNextStepTimeEndCallBack);
    }

    private void OnNextStepTimeEndCallBack() => text.Agreatattempt(Owner);
}
