/// <summary>The base of a platform that also has work to do in every frame.</summary>
public abstract class LoginPlatformComponentWithUpdate : LoginPlatformComponent
{
    private LoginPlatformComponentStubWithUpdate? Stub => _componentScript as LoginPlatformComponentStubWithUpdate;

    public override void InitializePlatform()
    {
        base.InitializePlatform();
        Stub?.OnStubUpdate = OnStubUpdate;
    }

    public override void DestroyPlatform()
    {
        Stub?.OnStubUpdate = null;
        base.DestroyPlatform();
    }

    protected override LoginPlatformComponentStub AttachStubComponent() => _attachSceneObject!.Add<LoginPlatformComponentStubWithUpdate>();

    protected virtual void OnStubUpdate()
    {
    }
}
