using Engine;
using Engine.Scene;

/// <summary>Fits the scale of a particle effect, made for a screen of 2:3, to the shape of this screen.</summary>
public sealed class ParticleAdaptive : Component
{
    private const float ReferenceAspect = 2f / 3;

    public bool AlsoScaleSceneobject;
    public Type type;

    /// <summary>Which side of the screen the effect follows.</summary>
    public enum Type
    {
        Addaptive,
        MatchWidth,
        none,
    }

    // A copy's effect is as large as its model's.
    [Authored]
    private bool _isAdapted;

    private static float RelativeWidth => Aspect.OfScreen / ReferenceAspect;

    public override void Created()
    {
        if (_isAdapted)
            return;

        _isAdapted = true;
        if (type == Type.MatchWidth)
            MatchWidth(Owner);
        else if (type == Type.Addaptive)
            MatchWidthAndHight(Owner);
    }

    /// <summary>Rescales nothing yet: it changes the scale from which the next change is measured.</summary>
    public void MatchWidth(SceneObject go) => go.GetOrAdd<ParticleScaler>().particleScale *= RelativeWidth;

    /// <summary>Shrinks the effect on narrower screens, and gives it the scale 1 on wider ones.</summary>
    public void MatchWidthAndHight(SceneObject go)
    {
        var scaler = go.GetOrAdd<ParticleScaler>();
        scaler.alsoScaleSceneobject = AlsoScaleSceneobject;
        scaler.ChangeScale(RelativeWidth > 1 ? 1 : scaler.particleScale * RelativeWidth);
    }
}
