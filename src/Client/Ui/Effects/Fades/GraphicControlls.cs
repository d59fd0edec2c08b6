/*
 * Applies one fade, or one alpha, to three kinds of element: graphics, canvas groups and
 * OCanvasGroups. Each kind has an authored array and a list filled through the Add methods, and
 * Present joins the two whenever a fade or an alpha is applied. An element added later therefore
 * keeps its own alpha until the next such call. ProcessGraphics starts tweens, while
 * SetGraphicAlpha stops them before it writes the value.
 */
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Fades many graphics and groups as one: those that the template lists, and those added while it runs.</summary>
public sealed class GraphicControlls : Component
{
    public Graphic?[]? graphics;
    public CanvasGroup?[]? groupGraphics;
    public OCanvasGroup?[]? ogroupGraphics;

    private readonly List<Graphic?> dynAddedGraphics = [];
    private readonly List<CanvasGroup?> dynAddedCanvasGroups = [];
    private readonly List<OCanvasGroup?> dynAddedOCanvasGroups = [];

    public override void Destroying()
    {
        graphics = null;
        groupGraphics = null;
        dynAddedGraphics.Clear();
        dynAddedCanvasGroups.Clear();
        dynAddedOCanvasGroups.Clear();
    }

    /// <param name="easeType">The number of an <see cref="Ease"/>.</param>
    /// <param name="loopType">The number of loops; -1 for ever.</param>
    /// <param name="completeCallBack">Called once after <paramref name="fadeTime"/> of real time, whatever becomes of the fades.</param>
    public void ProcessGraphics(float fadeEndValue, float fadeTime, int easeType, int loopType, Action? completeCallBack)
    {
        // The timer does not hang on the tweens, so it also fires when nothing is there to fade or
        // when endless loops never complete.
        if (completeCallBack != null)
            Tween.After(fadeTime, completeCallBack, realTime: true).EndsWith(this);

        foreach (Graphic graphic in Present(graphics, dynAddedGraphics))
            graphic.TweenAlpha(fadeEndValue, fadeTime).Ease(easeType).Loops(loopType);
        foreach (CanvasGroup group in Present(groupGraphics, dynAddedCanvasGroups))
            group.TweenAlpha(fadeEndValue, fadeTime).Ease(easeType).Loops(loopType);
        foreach (OCanvasGroup group in Present(ogroupGraphics, dynAddedOCanvasGroups))
            group.DoFade(fadeEndValue, fadeTime, easeType, null, loopType);
    }

    /// <summary>Ends the fades and sets the alpha at once.</summary>
    public void SetGraphicAlpha(float alpha)
    {
        foreach (Graphic graphic in Present(graphics, dynAddedGraphics))
        {
            // A fade left running would write its own alpha over this one at its next step.
            Tween.KillAllOn(graphic);
            UIUtils.SetAlpha(graphic, alpha);
        }

        foreach (CanvasGroup group in Present(groupGraphics, dynAddedCanvasGroups))
        {
            Tween.KillAllOn(group);
            group.Alpha = alpha;
        }

        foreach (OCanvasGroup group in Present(ogroupGraphics, dynAddedOCanvasGroups))
        {
            group.Kill();
            group.alpha = alpha;
        }
    }

    public void AddGraphicToDynLists(SceneObject? obj) => Collect(obj, dynAddedGraphics);

    public void AddCanvasGroupToDynLists(SceneObject? obj) => Collect(obj, dynAddedCanvasGroups);

    public void AddOCanvasGroupToDynLists(SceneObject? obj) => Collect(obj, dynAddedOCanvasGroups);

    /// <summary>
    /// Elements that are switched off are taken too. Duplicates are not filtered: an object added
    /// twice gets two tweens per element.
    /// </summary>
    private static void Collect<T>(SceneObject? obj, List<T?> list) where T : Component
    {
        if (obj != null)
            list.AddRange(obj.GetAllBelow<T>(inactive: true));
    }

    /// <summary>
    /// Evaluated lazily, so the list must not grow while a caller's loop reads it. A null array
    /// counts as empty.
    /// </summary>
    private static IEnumerable<T> Present<T>(T?[]? authored, List<T?> added) where T : Component =>
        (authored ?? []).Concat(added).Where(element => element != null)!;
}
