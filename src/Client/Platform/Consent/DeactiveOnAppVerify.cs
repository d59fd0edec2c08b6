using Engine.Scene;

/// <summary>Hides its object in builds that may not offer sharing.</summary>
public sealed class DeactiveOnAppVerify : Component
{
    public override void FirstFrame()
    {
        if (Global.IsHideShareEntry)
            Owner.Active = false;
    }
}
