/// <summary>Throws an item to a hero, and sends two walkers along a road over and over.</summary>
public sealed class MotionDemo : ScriptComponent
{
    private const float GlideSeconds = 0.02f, StepSeconds = 0.4f;

    public ConsumMovement Food = null!;
    public SceneObject Eater = null!;
    public Transform Glider = null!, Stepper = null!;
    public Vector3[] Road = [];

    private MoveByMap _glide = null!;

    public float Speed
    {
        get => _glide.Speed;
        set => _glide.Speed = value;
    }

    public override void OnCreate()
    {
        _glide = new MoveByMap(Glider, Road, null, isLocal: true);
        Walk(_glide, GlideSeconds);
        Walk(new MoveByRoadmap(Stepper, Road, isLocal: true), StepSeconds);
    }

    /// <summary>A copy flies, since a flight remembers its arc for good.</summary>
    public void Feed()
    {
        var flight = Copy(Food.Owner, Food.Transform.Parent).Get<ConsumMovement>()!;
        flight.Owner.Active = true;
        flight.InitProperty(Eater);
        flight.PlayEffect(() =>
        {
            Destroy(flight.Owner);
            Tween.KillAllOn(Eater.Transform, complete: true);
            Eater.Transform.TweenPunchScale(new Vector3(0.15f, 0.15f, 0), 0.3f);
        });
    }

    private void Walk(IEnumerator walk, float secondsPerStep) => CallLater(() =>
    {
        if (!walk.MoveNext())
            walk.Reset();
    }, 0, secondsPerStep);
}
