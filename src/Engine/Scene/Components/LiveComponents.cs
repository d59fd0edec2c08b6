/*
 * Keeps lists of live components and calls their hooks when the main loop asks.
 * Component.ReportLiveness calls Add at each turn to live, which files the component only in the
 * lists its class has a use for. Nothing is taken out on the way back, because the changed
 * LiveStamp voids the entries. FirstFrame opens the way for FixedStep, EachFrame and LateFrame,
 * which pass over components that have not started. The camera hooks use no list and go through
 * the components of the given object.
 */
namespace Engine.Scene;

/// <summary>Calls the hooks that the main loop owes to all live components.</summary>
internal static class LiveComponents
{
    /// <summary>
    /// A class that overrides only EachFrame must still pass through Starting, because RunStarted
    /// skips it until HadFirstFrame is set.
    /// </summary>
    private const Hooks FrameHooks = Hooks.FirstFrame | Hooks.FixedStep | Hooks.EachFrame | Hooks.LateFrame;

    private static readonly HookList Starting = new();
    private static readonly HookList Fixed = new();
    private static readonly HookList Each = new();
    private static readonly HookList Late = new();
    private static readonly HookList Sized = new();
    private static readonly HookList App = new();
    private static readonly HookList Labelling = new();
    private static readonly HookList[] Advancing = [.. Enum.GetValues<FramePhase>().Select(_ => new HookList())];

    /// <summary>
    /// Static fields are initialised in textual order, so this table must stay below the lists it
    /// names, or it would hold nulls.
    /// </summary>
    private static readonly (Hooks Hooks, HookList List)[] Lists =
    [
        (Hooks.FixedStep, Fixed),
        (Hooks.EachFrame, Each),
        (Hooks.LateFrame, Late),
        (Hooks.SizeChanged, Sized),
        (Hooks.AppPaused | Hooks.AppFocus | Hooks.AppQuitting, App),
        (Hooks.DebugLabels, Labelling),
    ];

    private static bool _anySizeChanged;

    public static void Add(Component component)
    {
        if (!component.HadFirstFrame && (component.OverriddenHooks & FrameHooks) != 0)
            Starting.Add(component);

        if (component is IAdvancing advancing)
            Advancing[(int)advancing.Phase].Add(component);

        foreach ((Hooks hooks, HookList list) in Lists)
        {
            // A class that overrides any of the three app hooks enters App once; those it leaves
            // out then run as the empty base methods.
            if ((component.OverriddenHooks & hooks) != 0)
                list.Add(component);
        }
    }

    public static void FirstFrame()
    {
        // With includeNew, a component that becomes live through another's FirstFrame gets its own
        // in the same pass.
        Starting.Run(static (component, _) => Start(component), 0, includeNew: true);
        Starting.RemoveAll(static entry => entry.Component.HadFirstFrame);
    }

    public static void FixedStep() => RunStarted(Fixed, static component => component.FixedStep());

    public static void EachFrame() => RunStarted(Each, static component => component.EachFrame());

    public static void LateFrame() => RunStarted(Late, static component => component.LateFrame());

    public static void Advance(FramePhase phase) =>
        Advancing[(int)phase].Run(static (component, _) => ((IAdvancing)component).Advance(), 0);

    /// <summary>Answers whether any hook ran.</summary>
    public static bool SizeChanged()
    {
        _anySizeChanged = false;
        Sized.Run(static (component, _) => ReportSize(component), 0);
        return _anySizeChanged;
    }

    public static void AppPaused(bool paused) => App.Run(static (component, value) => component.AppPaused(value), paused);

    public static void AppFocus(bool focused) => App.Run(static (component, value) => component.AppFocus(value), focused);

    public static void AppQuitting() => App.Run(static (component, _) => component.AppQuitting(), 0);

    /// <summary>Lets every live component add its lines.</summary>
    public static void DebugLabels(List<string> lines) => Labelling.Run(static (component, list) => component.DebugLabels(list), lines);

    public static void BeforeCamera(SceneObject camera) => RunOn(camera, Hooks.BeforeCamera, static component => component.BeforeCamera());

    public static void AfterCamera(SceneObject camera) => RunOn(camera, Hooks.AfterCamera, static component => component.AfterCamera());

    public static void Reset()
    {
        Starting.Clear();
        Array.ForEach(Advancing, list => list.Clear());
        foreach ((_, HookList list) in Lists)
            list.Clear();
    }

    private static void RunStarted(HookList list, Action<Component> hook) => list.Run(
        static (component, call) =>
        {
            if (component.HadFirstFrame)
                call(component);
        },
        hook);

    private static void RunOn(SceneObject target, Hooks hook, Action<Component> call)
    {
        foreach (Component component in target.Components)
        {
            if (component.IsLive)
                component.CallHook(hook, call);
        }
    }

    private static void Start(Component component)
    {
        if (!component.HadFirstFrame && !Destruction.IsDoomed(component))
        {
            // Set before the call, so a FirstFrame that throws is not repeated and the frame hooks
            // still follow.
            component.HadFirstFrame = true;
            component.FirstFrame();
        }
    }

    private static void ReportSize(Component component)
    {
        // LastReportedSize starts as NaN, which equals nothing, so the first comparison reports.
        // It outlives disabling: a component enabled again at the same size hears nothing.
        if (component.Transform is RectTransform rect && rect.Size != component.LastReportedSize)
        {
            component.LastReportedSize = rect.Size;
            _anySizeChanged = true;
            component.SizeChanged();
        }
    }
}
