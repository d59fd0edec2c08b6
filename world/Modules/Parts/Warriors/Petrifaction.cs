using Engine.Graphics;
using Engine.Skeletons;

/// <summary>Turns the client's plain grey into stone, which climbs from the feet: a still in the old colours is cut away over it.</summary>
public sealed class Petrifaction : ScriptComponent
{
    private const float ClimbSeconds = 0.4f;

    public RoleWarrior warrior = null!;
    public Material stone = null!;

    /// <summary>Hangs from above the head, and clips the still.</summary>
    public RectTransform window = null!;
    public SkeletonGraphic still = null!;
    public float windowHeight;

    private float _secondsLeft;

    public override void OnEnabled() => EventCenter.AddListener(BattleEvents.StateChanged, OnStateChanged);

    public override void LateFrame()
    {
        if (!window.Owner.Active || warrior.SkeletonGraphic is not { } model)
            return;

        window.SizeDelta = window.SizeDelta with { Y = windowHeight * Math.Max(_secondsLeft / ClimbSeconds, 0) };
        still.Transform.Position = model.Transform.Position;
        window.Owner.Active = _secondsLeft > 0;
        _secondsLeft -= warrior.Step();
    }

    public override void OnDisabled() => EventCenter.RemoveListener(BattleEvents.StateChanged, OnStateChanged);

    private void OnStateChanged(object? arg)
    {
        if (arg is not WarriorStateChange { State: BATTLE_STATE.Petrify } change || change.Warrior != warrior
            || warrior.SkeletonGraphic is not { } model)
        {
            return;
        }

        window.Owner.Active = change.HasBegun;
        if (!change.HasBegun)
            return;

        model.Material = stone;
        window.MoveLast();
        still.TakePoseOf(warrior);
        _secondsLeft = ClimbSeconds;
    }
}
