using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;

namespace Velquin.Testing;

/// <summary>
/// A web server on a free loopback port that answers as a test tells it to, well or badly; 404 for every other path.
/// Each connection carries one request and is closed when its script ends.
/// </summary>
public sealed class TestHttpServer : IDisposable
{
    private readonly TcpListener _listener;
    private readonly ConcurrentDictionary<string, Func<HttpExchange, Task>> _scripts = [];
    private readonly ConcurrentQueue<HttpExchange> _requests = [];
    private readonly CancellationTokenSource _stop = new();

    public TestHttpServer()
        : this(IPAddress.Loopback)
    {
    }

    private TestHttpServer(IPAddress address)
    {
        _listener = new TcpListener(address, 0);
        _listener.Start();
        Port = ((IPEndPoint)_listener.LocalEndpoint).Port;
        Task.Run(Accept);
    }

    public int Port { get; }

    /// <summary>A server that does not count as this machine's own. Skips the test where there is no address for one.</summary>
    public static TestHttpServer Elsewhere()
    {
        IPAddress? outside = Array.Find(
            Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork), address => !IPAddress.IsLoopback(address));
        Assert.SkipWhen(outside is null, "This machine has no address but its own loopback.");
        return new TestHttpServer(outside);
    }

    /// <summary>What has been asked so far, oldest first.</summary>
    public IReadOnlyList<HttpExchange> Requests => [.. _requests];

    public string Url(string path = "") => $"http://{_listener.LocalEndpoint}{path}";

    /// <summary>Runs the script for every request to that path, whatever its query. Answers the path's address.</summary>
    public string On(string path, Func<HttpExchange, Task> script)
    {
        _scripts[path] = script;
        return Url(path);
    }

    public string Serve(string path, byte[] body, int status = 200) => On(path, exchange => exchange.Answer(body, status));

    public string Serve(string path, string text, int status = 200) => Serve(path, Encoding.UTF8.GetBytes(text), status);

    /// <summary>The server vanishes: open connections are cut and new ones refused.</summary>
    public void Dispose()
    {
        _stop.Cancel();
        _listener.Dispose();
    }

    private async Task Accept()
    {
        while (!_stop.IsCancellationRequested)
            _ = Talk(await _listener.AcceptTcpClientAsync(_stop.Token));
    }

    private async Task Talk(TcpClient client)
    {
        using (client)
        {
            client.NoDelay = true;
            HttpExchange exchange = await HttpExchange.Read(client.GetStream(), _stop.Token);
            _requests.Enqueue(exchange);
            await (_scripts.TryGetValue(exchange.Path, out var script) ? script(exchange) : exchange.Answer("nothing here", 404));
        }
    }
}
