using Engine.Animation;

/// <summary>On the object that the map moves in a flight. Meanwhile the crane is seen with its rider instead of on its perch.</summary>
public sealed class CraneFlight : ScriptComponent
{
    public const string Flying = "Sys.Flying";

    private static readonly int FlyingId = Animator.IdOf(Flying);

    public Animator animator = null!;
    public SceneObject perched = null!, aloft = null!;

    public override void OnFrame()
    {
        aloft.Active = animator.GetInt(FlyingId) != 0;
        perched.Active = !aloft.Active;
    }
}
