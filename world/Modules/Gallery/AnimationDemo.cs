using Engine.Animation;

/// <summary>Works an animator and tells its state, and counts the calls of the clip that plays beside it.</summary>
public sealed class AnimationDemo : ScriptComponent
{
    public Animator Animator = null!;
    public Text State = null!, Calls = null!;

    private int _landings;

    public float Speed
    {
        get => Animator.Speed;
        set => Animator.Speed = this.Get<ClipPlayer>()!.States.First().Speed = value;
    }

    public bool IsWindy
    {
        get => Animator.GetBool("Windy");
        set => Animator.SetBool("Windy", value);
    }

    public override void OnFrame() => State.Content = Animator.CurrentState().Name ?? "";

    public void Hop() => Animator.SetTrigger("Hop");

    public void Landed() => Calls.Content = $"Calls from the clip: {++_landings}";
}
