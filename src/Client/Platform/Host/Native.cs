using Engine.Assets;
using Engine.Scene;

/// <summary>Stands in the start scene and gives its object the receivers that fit the device and the build.</summary>
[BuiltInOnly]
public sealed class Native : Component
{
    /// <summary>The name to which the host app addresses its answers, and which the object therefore takes.</summary>
    public const string ObjectName = "Native";

    public override void Created()
    {
        Owner.Name = ObjectName;
        Owner.KeepAcrossScenes();
        if (Utils.IsAndroid())
            this.GetOrAdd<AndroidNative>();
        else if (Utils.IsIPhone())
            this.GetOrAdd<IOSNative>();

        if (GameSettings.Instance.IsQuickEnv)
            this.GetOrAdd<QuickSDKHelper>();
    }
}
