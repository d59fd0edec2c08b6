/*
 * Records its life cycle, logouts and native calls as short texts in Heard, in the order in which
 * they happen, so that a test can compare them as a list.
 */
using Pbdef;

namespace Client.Tests;

/// <summary>A login platform as a script would bring it; it notes what happens to it.</summary>
internal sealed class OutsidePlatform(LoginPlatform type) : LoginPlatformComponentWithUpdate
{
    public List<string> Heard { get; } = [];

    public override LoginPlatform LoginPlatformType => type;

    public bool IsBroken { get; init; }

    public override void Logout()
    {
        // The entry comes before the exception, so even a broken platform shows that its logout
        // was called.
        Heard.Add("logout");
        if (IsBroken)
            throw new InvalidOperationException("The service is out of order.");
    }

    protected override void OnStubAwake() => Heard.Add("awake");

    protected override void OnStubStart() => Heard.Add("start");

    protected override void OnStubUpdate() => Heard.Add("update");

    protected override void OnStubDestroy() => Heard.Add("destroy");

    protected override void OnNativeCall(object?[] args) => Heard.Add($"call {args[0]}");
}
