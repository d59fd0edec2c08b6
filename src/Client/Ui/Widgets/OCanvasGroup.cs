using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Fades or tints a whole panel, figures included, by writing the colour of every graphic in it over that graphic's own.</summary>
public class OCanvasGroup : Selectable
{
    public float alpha;

    // The one that the graphics have.
    [Authored]
    private float lastAlpha;

    private Graphic[] childGraphics = [];
    private Tween? lastTweener;

    /// <summary>Set after adding children: the group collects its graphics again before it next applies an alpha.</summary>
    public bool HadNewChild { get; set; }

    public override void Created()
    {
        base.Created();
        Collect();
    }

    public override void EachFrame()
    {
        if (alpha == lastAlpha)
            return;
        if (HadNewChild)
        {
            Collect();
            HadNewChild = false;
        }
        foreach (Graphic graphic in childGraphics)
        {
            if (graphic != null)
                graphic.Color = graphic.Color.WithAlpha(alpha);
        }
        lastAlpha = alpha;
    }

    public override void Destroying()
    {
        childGraphics = [];
        Kill();
        base.Destroying();
    }

    public override void Discarded() => Kill();

    public void DoFade(float endValue, float time, int easeType, Action? completeCall, int loopTime) =>
        StartFade(endValue, time, completeCall, loopTime).Ease(easeType);

    public void DoFade(float endValue, float time, Curve? animationCurve, Action? completeCall, int loopTime) =>
        StartFade(endValue, time, completeCall, loopTime).Ease(animationCurve);

    /// <summary>Stops the fade where it is.</summary>
    public void Kill()
    {
        lastTweener?.Kill();
        lastTweener = null;
    }

    /// <summary>Gives every graphic that colour, alpha included, until <see cref="alpha"/> next changes.</summary>
    public void SetColor(Color target)
    {
        foreach (Graphic graphic in childGraphics)
        {
            if (graphic != null)
                graphic.Color = target;
        }
    }

    private void Collect() => childGraphics = [.. this.GetAllBelow<Graphic>(inactive: true)];

    private Tween StartFade(float to, float seconds, Action? complete, int cycles)
    {
        Kill();
        lastTweener = Tween.Value(() => alpha, value => alpha = value, to, seconds).Loops(cycles).OnComplete(complete);
        return lastTweener;
    }
}
