using Engine.Platform;
using Engine.Scene;

namespace Client.Tests;

/// <summary>Base of tests that may run on the simulated phone, which answers from the same file as in the real program.</summary>
public abstract class HostTest : ClientTest
{
    protected const string Secret = "s3cr3t";

    protected List<HostCall> Calls { get; } = [];

    /// <summary>What <see cref="Listen"/> has heard: "name", or "name argument".</summary>
    protected List<string> Heard { get; } = [];

    protected SimulatedHost StartPhone()
    {
        var host = new SimulatedHost(File.ReadAllText(Path.Combine(App.DataPath, "host.json")));
        host.Called += Calls.Add;
        (App.Kind, App.Host) = (PlatformKind.Android, host);
        Make<Native>(name: "Any name");
        return host;
    }

    protected void Listen(params string[] events)
    {
        foreach (string name in events)
            EventCenter.AddListener(name, argument => Heard.Add($"{name} {argument}".TrimEnd()));
    }

    /// <summary>The arguments of each call of that member, joined by commas.</summary>
    protected string[] CallsOf(string member) =>
        [.. Calls.Where(call => call.Member == member).Select(call => string.Join(',', call.Arguments))];

    protected static void Receive(string objectName, string method, string? text = "")
    {
        HostMessages.Deliver(objectName, method, text);
        Step();
    }

    protected void AssertNeverLogged(string text) => Assert.DoesNotContain(Logged, entry => entry.ToString().Contains(text));
}
