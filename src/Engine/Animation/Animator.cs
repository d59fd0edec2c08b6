/*
 * Runs a small state machine over clips: a plan supplies states, parameters and transitions, and
 * one ClipRun per state plays that state's clip. Playback, queries and parameter access first pass
 * through EnsureStarted, which resets parameters and enters the default state when the plan is new
 * or the object has been activated again. Each frame, Advance takes the transitions that fit and
 * then moves the current run. Enter sets _state and _run together and Forget clears them together,
 * so code that has checked one may rely on the other and on the plan.
 */
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;

namespace Engine.Animation;

/// <summary>
/// Plays the states of a plan on its object, steered by parameters. Unknown parameters and states are ignored.
/// Activating the object starts the plan afresh, so callers activate first and set parameters then.
/// </summary>
public sealed class Animator : Component, IAdvancing
{
    /// <summary>0 pauses.</summary>
    public float Speed = 1;

    [Authored] private AnimatorPlan? _plan;

    /// <summary>
    /// Holds only the parameters the plan declares, keyed by IdOf of their names; flags and
    /// triggers are stored as 0 or 1.
    /// </summary>
    private readonly Dictionary<int, double> _values = [];
    /// <summary>
    /// Keyed by state and not by clip, so two states that share a clip keep separate progress.
    /// </summary>
    private readonly Dictionary<AnimatorPlan.State, ClipRun> _runs = [];
    private AnimatorPlan.State? _state;
    private ClipRun? _run;
    private bool _started;
    /// <summary>
    /// Set when a clip that does not loop has run out; the state stays current and its transitions
    /// are still tried.
    /// </summary>
    private bool _ended;
    /// <summary>
    /// The owner's activation count at the last start; a different count means that the plan must
    /// start afresh.
    /// </summary>
    private int _startedInActivation;

    public AnimatorPlan? Plan
    {
        get => _plan;
        set
        {
            _plan = value;
            // The runs belong to states of the old plan. Forget still rewinds the current one
            // through _run, and the new plan starts at the next use.
            _runs.Clear();
            Forget();
        }
    }

    FramePhase IAdvancing.Phase => FramePhase.Animation;

    public static int IdOf(string name) => Shader.IdOf(name);

    public bool GetBool(int id) => Read(id) != 0;
    public bool GetBool(string name) => GetBool(IdOf(name));
    /// <summary>
    /// The cast drops the fraction, so a parameter set to 2.9 reads as 2.
    /// </summary>
    public int GetInt(int id) => (int)Read(id);
    public int GetInt(string name) => GetInt(IdOf(name));
    public float GetFloat(int id) => (float)Read(id);
    public float GetFloat(string name) => GetFloat(IdOf(name));

    public void SetBool(int id, bool value) => Write(id, value ? 1 : 0);
    public void SetBool(string name, bool value) => SetBool(IdOf(name), value);
    public void SetInt(int id, int value) => Write(id, value);
    public void SetInt(string name, int value) => SetInt(IdOf(name), value);
    public void SetFloat(int id, float value) => Write(id, value);
    public void SetFloat(string name, float value) => SetFloat(IdOf(name), value);

    /// <summary>Sets a trigger, which stays set until a transition uses it.</summary>
    public void SetTrigger(int id) => Write(id, 1);
    public void SetTrigger(string name) => SetTrigger(IdOf(name));
    public void ResetTrigger(int id) => Write(id, 0);
    public void ResetTrigger(string name) => ResetTrigger(IdOf(name));

    /// <summary>Switches to a state; the id 0 stands for the default one. The only layer is 0, and -1 means it too.</summary>
    public void Play(int id, int layer = 0, float time = 0)
    {
        // Must come first, or a later start would replace the requested state with the default
        // one.
        EnsureStarted();
        if (layer <= 0 && (id == 0 ? DefaultState() : FindState(id)) is { } state)
            Enter(state, time);
    }

    public void Play(string state, int layer = 0, float time = 0) => Play(IdOf(state), layer, time);

    /// <summary>Finds now what all its clips act on, which each would otherwise do in the frame in which it first plays.</summary>
    public void Prepare()
    {
        EnsureStarted();
        foreach (AnimatorPlan.State state in _plan?.States ?? [])
            RunOf(state).Bind();
    }

    public AnimatorState CurrentState(int layer = 0)
    {
        EnsureStarted();
        return layer == 0 && _state != null ? new AnimatorState(_state.Name, Played, _run!.Length, Loops) : default;
    }

    void IAdvancing.Advance()
    {
        EnsureStarted();
        // The states that are passed through in one frame are bounded, as a plan may run in a circle.
        for (int switches = 0; _state != null && switches < _plan!.States.Count && TakeTransition(); switches++)
        {
        }
        // Checked after the transitions, since one of them may have led out of an ended state and
        // cleared the flag.
        if (_state == null || _ended)
            return;

        float speed = Speed * _state.Speed;
        if (speed == 0)
            _run!.Show();
        else if (!_run!.Advance(GameClock.Step * speed, Loops))
            _ended = true;
    }

    private bool Loops => _state!.Loops || _state.Clip?.Loops == true;

    /// <summary>
    /// Counts passes, so 2.25 is a quarter into the third pass. ExitTime is compared with this
    /// value.
    /// </summary>
    private float Played => _ended ? 1 : _run!.Passes + _run.Share;

    private void Forget()
    {
        _run?.JumpTo(0);
        _started = false;
        _state = null;
        _run = null;
    }

    private void EnsureStarted()
    {
        if (_started && _startedInActivation == Owner.Activations)
            return;

        // Has to precede the next line, because it clears _started.
        Forget();
        _started = true;
        _startedInActivation = Owner.Activations;
        _values.Clear();
        foreach (AnimatorPlan.Parameter parameter in _plan?.Parameters ?? [])
            _values[IdOf(parameter.Name)] = parameter.Default;
        if (DefaultState() is { } state)
            Enter(state, 0);
    }

    private double Read(int id)
    {
        EnsureStarted();
        return _values.GetValueOrDefault(id);
    }

    private void Write(int id, double value)
    {
        EnsureStarted();
        if (_values.ContainsKey(id))
            _values[id] = value;
    }

    /// <summary>
    /// Without a name the first state is the default. A name that matches no state gives null, and
    /// then nothing plays until Play is called, as transitions need a current state.
    /// </summary>
    private AnimatorPlan.State? DefaultState() =>
        string.IsNullOrEmpty(_plan?.DefaultState) ? _plan?.States.FirstOrDefault() : FindState(IdOf(_plan.DefaultState));

    private AnimatorPlan.State? FindState(int id)
    {
        foreach (AnimatorPlan.State state in _plan?.States ?? [])
        {
            if (IdOf(state.Name) == id)
                return state;
        }
        return null;
    }

    private ClipRun RunOf(AnimatorPlan.State state)
    {
        if (!_runs.ContainsKey(state))
            _runs[state] = new ClipRun(state.Clip, Owner);
        return _runs[state];
    }

    private void Enter(AnimatorPlan.State state, float time)
    {
        // Rewinds the state being left, which may also be the one entered again.
        _run?.JumpTo(0);
        _run = RunOf(state);
        _run.FindTargetsAnew();
        _run.JumpTo(time);
        _state = state;
        _ended = false;
    }

    private bool TakeTransition()
    {
        // The first fitting transition in the plan's order wins; one whose target does not exist
        // is passed over.
        foreach (AnimatorPlan.Transition transition in _plan!.Transitions)
        {
            if (!Fits(transition) || FindState(IdOf(transition.To)) is not { } next)
                continue;
            foreach (AnimatorPlan.Condition condition in transition.Conditions)
            {
                // Only the transition taken uses up its triggers, and does so before the next
                // round of the loop in Advance can see them.
                if (IsTrigger(condition.Parameter))
                    ResetTrigger(condition.Parameter);
            }
            Enter(next, 0);
            return true;
        }
        return false;
    }

    private bool Fits(AnimatorPlan.Transition transition)
    {
        bool fromAny = string.IsNullOrEmpty(transition.From);
        if ((!fromAny && transition.From != _state!.Name) || Played < transition.ExitTime - ClipRun.Tolerance)
            return false;

        // From any state, only a trigger starts the running state again: a flag would do so in every frame.
        bool mayEnter = !fromAny || transition.To != _state!.Name;
        foreach (AnimatorPlan.Condition condition in transition.Conditions)
        {
            if (!Holds(condition))
                return false;
            mayEnter |= IsTrigger(condition.Parameter);
        }
        return mayEnter;
    }

    private bool IsTrigger(string name)
    {
        foreach (AnimatorPlan.Parameter parameter in _plan!.Parameters)
        {
            if (parameter.Name == name)
                return parameter.Kind == AnimatorPlan.ParameterKind.Trigger;
        }
        return false;
    }

    /// <summary>
    /// An undeclared parameter reads as 0, so IsNotSet holds for it. The last arm is the less-than
    /// test.
    /// </summary>
    private bool Holds(AnimatorPlan.Condition condition) => (condition.Test, Read(IdOf(condition.Parameter))) switch
    {
        (AnimatorPlan.Test.IsSet, var value) => value != 0,
        (AnimatorPlan.Test.IsNotSet, var value) => value == 0,
        (AnimatorPlan.Test.Equal, var value) => value == condition.Value,
        (AnimatorPlan.Test.NotEqual, var value) => value != condition.Value,
        (AnimatorPlan.Test.Greater, var value) => value > condition.Value,
        (_, var value) => value < condition.Value,
    };
}
