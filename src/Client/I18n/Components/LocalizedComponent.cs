using Engine.Scene;

/// <summary>A component that sets something by the language: before its first frame, and again whenever the language changes.</summary>
public abstract class LocalizedComponent : Component
{
    public override void FirstFrame()
    {
        Language.Changed += Localize;
        Localize();
    }

    public override void Destroying() => Language.Changed -= Localize;

    public override void Discarded() => Destroying();

    protected abstract void Localize();
}
