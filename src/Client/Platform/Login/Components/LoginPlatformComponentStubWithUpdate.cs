/// <summary>A stub that also passes every frame on.</summary>
public sealed class LoginPlatformComponentStubWithUpdate : LoginPlatformComponentStub
{
    /// <summary>Called once a frame.</summary>
    public delegate void UpdateCallback();

    public UpdateCallback? OnStubUpdate { get; set; }

    public override void EachFrame() => OnStubUpdate?.Invoke();
}
