using Engine.Animation;

/// <summary>On the object that the map moves in a flight. The crane leaves its perch, carries the walker, and flies home alone.</summary>
public sealed class CraneFlight : ScriptComponent
{
    public const float HomeSeconds = 1.5f;

    private const float MeetingSeconds = 0.3f;

    private static readonly int FlyingId = Animator.IdOf(DungeonAnimatorNames.Flying);

    public Animator animator = null!;
    public Prop perched = null!, aloft = null!;

    /// <summary>The two parts of <see cref="aloft"/>.</summary>
    public Transform bird = null!, rider = null!;

    private bool _isCarrying;

    /// <summary>Late, so that the rider comes and goes in the very frame in which the map hides and shows the walker.</summary>
    public override void LateFrame()
    {
        bool isCarrying = animator.GetInt(FlyingId) != 0;
        if (isCarrying == _isCarrying)
            return;

        _isCarrying = isCarrying;
        rider.Owner.Active = isCarrying;
        if (isCarrying)
            TakeOff();
        else
            FlyHome();
    }

    private void TakeOff()
    {
        Tween.KillAllOn(Transform);
        ShowAloft(true);
        aloft.Play(Cue.Boarding);

        // The map's flight begins on the walker's cell, but moves this object only from its next frame on.
        Transform.Position = this.GetAbove<FloorView>()!.walker.Position;
        bird.Position = perched.focus.Position;
        bird.TweenLocalPosition(Vector3.Zero, MeetingSeconds).Ease(Ease.InOutSine);
    }

    private void FlyHome()
    {
        aloft.Play(Cue.Leaving);
        Transform.TweenLocalPosition(perched.tile!.Transform.LocalPosition, HomeSeconds).Ease(Ease.InOutSine)
            .OnComplete(() => ShowAloft(false));
    }

    private void ShowAloft(bool isAloft)
    {
        aloft.Owner.Active = isAloft;
        perched.Owner.Active = !isAloft;
    }
}
