using Engine.Assets;

namespace Engine.Animation;

/// <summary>The states of an <see cref="Animator"/> and the ways between them.</summary>
public sealed class AnimatorPlan : DataAsset
{
    public List<Parameter> Parameters = [];
    public List<State> States = [];

    /// <summary>The state to begin with; the first one when it is null.</summary>
    public string? DefaultState;

    /// <summary>The first one that fits is taken.</summary>
    public List<Transition> Transitions = [];

    /// <summary>What a parameter holds. A trigger is a flag that the transition which uses it clears.</summary>
    public enum ParameterKind { Trigger, Bool, Int, Float }

    /// <summary>How a condition reads its parameter.</summary>
    public enum Test { IsSet, IsNotSet, Equal, NotEqual, Greater, Less }

    /// <summary>A value that code sets and conditions read.</summary>
    [Authored]
    public sealed class Parameter
    {
        public string Name = "";
        public ParameterKind Kind;
        public float Default;
    }

    /// <summary>A clip, or null, under a name.</summary>
    [Authored]
    public sealed class State
    {
        public string Name = "";
        public Clip? Clip;
        public float Speed = 1;
        public bool Loops;
    }

    /// <summary>A switch of state, made at once when all its conditions hold and its exit time has come.</summary>
    [Authored]
    public sealed class Transition
    {
        /// <summary>Null for any state.</summary>
        public string? From;

        public string To = "";
        public List<Condition> Conditions = [];

        /// <summary>Passes of the clip that must have been played: 1 is its end, 0 any time.</summary>
        public float ExitTime;
    }

    /// <summary>A test of one parameter.</summary>
    [Authored]
    public sealed class Condition
    {
        public string Parameter = "";
        public Test Test;
        public float Value;
    }
}
