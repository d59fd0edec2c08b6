using System.Numerics;

namespace Engine.Scene;

/// <summary>
/// A piece of behaviour on a scene object. Its constructor sets defaults and has no owner yet; authored values come next, then the hooks.
/// Only hooks that a class overrides are called, and a failure in one ends only that call.
/// </summary>
public abstract partial class Component : EngineObject
{
    private bool _isEnabled = true;
    private Stage _stage;
    private bool _isEnding;
    private bool _wasToldLive;

    private enum Stage : byte
    {
        Constructed,
        Creating,
        Created,
    }

    public SceneObject Owner { get; private set; } = null!;

    public Transform Transform => Owner.Transform;

    /// <summary>The name of its object.</summary>
    public override string Name
    {
        get => Owner?.Name ?? "";
        set => Owner.Name = value;
    }

    /// <summary>Off stops the per-frame hooks and pointer events, but not routines.</summary>
    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled != value && !IsDestroyed)
            {
                _isEnabled = value;
                ReportLiveness();
            }
        }
    }

    /// <summary>Enabled, active in the scene and not destroyed.</summary>
    public bool IsLive => _isEnabled && IsOnActiveObject;

    /// <summary>It is being destroyed, and its object is not.</summary>
    internal bool IsLeaving => _isEnding && !Owner.IsEnding;

    internal Hooks OverriddenHooks { get; private set; }

    /// <summary>Changes whenever <c>Enabled</c> or <c>Disabled</c> is due, which voids the component's entries in the hook lists.</summary>
    internal int LiveStamp { get; private set; }

    internal bool HadFirstFrame { get; set; }

    internal Vector2 LastReportedSize { get; set; } = new(float.NaN);

    private bool IsOnActiveObject => !_isEnding && Owner is { ActiveInScene: true };

    /// <summary>Once, when its object is first active in the scene, also when the component is disabled.</summary>
    public virtual void Created()
    {
    }

    public virtual void Enabled()
    {
    }

    /// <summary>Once, while live, before the first of the per-frame hooks.</summary>
    public virtual void FirstFrame()
    {
    }

    public virtual void FixedStep()
    {
    }

    public virtual void EachFrame()
    {
    }

    /// <summary>After routines, tweens and animations, before layout.</summary>
    public virtual void LateFrame()
    {
    }

    /// <summary>After layout: in the first frame, and whenever the size of the object's rectangle differs from the last call.</summary>
    public virtual void SizeChanged()
    {
    }

    public virtual void Disabled()
    {
    }

    /// <summary>Once, after <see cref="Disabled"/>, if <see cref="Created"/> ran. The whole tree still exists.</summary>
    public virtual void Destroying()
    {
    }

    /// <summary>
    /// Once, in place of <see cref="Destroying"/>, if the object goes without ever having been active in the scene.
    /// A component that can be used before that gives back here what it took.
    /// </summary>
    public virtual void Discarded()
    {
    }

    public virtual void AppPaused(bool paused)
    {
    }

    public virtual void AppFocus(bool focused)
    {
    }

    public virtual void AppQuitting()
    {
    }

    /// <summary>Before the camera on the same object draws.</summary>
    public virtual void BeforeCamera()
    {
    }

    public virtual void AfterCamera()
    {
    }

    /// <summary>Lines added here are drawn over the picture.</summary>
    public virtual void DebugLabels(List<string> lines)
    {
    }

    // The engine's own components hear of changes through these, inside the call that makes them, live or not, in templates too.
    // They are for setting marks and must not change the tree.

    /// <summary>The object, or one above it, has another parent.</summary>
    internal virtual void OnAncestryChanged()
    {
    }

    /// <summary>A direct child came, went, changed its place among its siblings or its own active flag.</summary>
    internal virtual void OnChildrenChanged()
    {
    }

    /// <summary>The object's local rectangle has another size or pivot.</summary>
    internal virtual void OnRectChanged()
    {
    }

    /// <summary>The rectangle of a direct child has another size or pivot.</summary>
    internal virtual void OnChildRectChanged()
    {
    }

    internal void AttachTo(SceneObject owner, Hooks hooks)
    {
        Owner = owner;
        OverriddenHooks = hooks;
    }

    /// <summary>Runs the hooks that the present state calls for. It asks nothing but that state, so hooks may change it freely.</summary>
    internal void RunDueHooks()
    {
        if (!IsOnActiveObject)
        {
            EndRoutines();
        }
        else if (_stage == Stage.Constructed)
        {
            _stage = Stage.Creating;
            CallHook(Hooks.Created, static component => component.Created());
            _stage = Stage.Created;
        }

        ReportLiveness();
    }

    internal void RepeatEnabledHook()
    {
        if (_wasToldLive && IsLive)
            CallHook(Hooks.Enabled, static component => component.Enabled());
    }

    /// <summary>Runs the last hooks; answers false if that has happened before.</summary>
    internal bool EndLife()
    {
        if (_isEnding)
            return false;

        _isEnding = true;
        RunDueHooks();
        if (_stage != Stage.Constructed)
            CallHook(Hooks.Destroying, static component => component.Destroying());
        else if (Owner is { IsTemplate: false })
            CallHook(Hooks.Discarded, static component => component.Discarded());

        return true;
    }

    internal override void RunDestruction()
    {
        if (EndLife())
        {
            Owner?.Remove(this);
            base.RunDestruction();
        }
    }

    internal void CallHook(Hooks hook, Action<Component> call)
    {
        if ((OverriddenHooks & hook) != 0)
            Guarded.Run(call, this, this);
    }

    private void ReportLiveness()
    {
        if (_stage != Stage.Created || _wasToldLive == IsLive)
            return;

        _wasToldLive = !_wasToldLive;
        LiveStamp++;
        if (_wasToldLive)
        {
            LiveComponents.Add(this);
            CallHook(Hooks.Enabled, static component => component.Enabled());
        }
        else
        {
            CallHook(Hooks.Disabled, static component => component.Disabled());
        }
    }
}
