using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Velquin.Server;

/// <summary>
/// Version server and file server in one, on loopback, over a folder that the content packer has written; it may be written anew
/// meanwhile. It stands on bare sockets, since it must start with the game in no time, and break off answers as no web server would.
/// </summary>
public sealed class FileHost : IDisposable
{
    private const string VersionQuery = "api/getver";
    private const string LanguageFolder = "languages/";
    private const int Block = 64 << 10;

    private readonly string _folder;
    private readonly string _gameServer;
    private readonly Lock _gate = new();
    private Socket _socket;
    private CancellationTokenSource? _running;
    private bool _isDisposed;

    /// <param name="gameServer">HOST:PORT, which clients learn with the version.</param>
    /// <param name="port">A wish: when it is taken, and for 0, the host takes a free one.</param>
    public FileHost(string folder, string gameServer = "", int port = 0)
    {
        _folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        _gameServer = gameServer;
        _socket = ReserveIfFree(port) ?? Reserve(0);
        Port = ((IPEndPoint)_socket.LocalEndPoint!).Port;
        Address = _socket.LocalEndPoint.ToString()!;
        Resume();
    }

    /// <summary>HOST:PORT.</summary>
    public string Address { get; }

    public int Port { get; }

    /// <summary>The localisation's root configuration, which leads to the language packs here; empty when there are none.</summary>
    public string LanguageConfiguration => ReadLanguageFile(LanguageFolder + "root.json", $"http://{Address}") ?? "";

    /// <summary>The most that one answer sends in a second; 0 is no limit.</summary>
    public long BytesPerSecond { get; set; }

    /// <summary>Chooses by a request's path how its answer is spoilt. Called on any thread.</summary>
    public Func<string, FileFault>? Faults { get; set; }

    /// <summary>The paths that were asked for, oldest first.</summary>
    public ConcurrentQueue<string> Requested { get; } = [];

    /// <summary>Cuts every connection and refuses new ones. The port stays reserved for <see cref="Resume"/>.</summary>
    public void Stop()
    {
        lock (_gate)
        {
            if (_running is null)
                return;

            Close();
            _socket = Reserve(Port);
        }
    }

    public void Resume()
    {
        lock (_gate)
        {
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            if (_running != null)
                return;

            _socket.Listen();
            Socket listener = _socket;
            _running = new CancellationTokenSource();
            CancellationToken stop = _running.Token;
            _ = Task.Run(() => Accept(listener, stop));
        }
    }

    public void Dispose()
    {
        lock (_gate)
        {
            _isDisposed = true;
            Close();
        }
    }

    private static Socket Reserve(int port)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
        return socket;
    }

    private static Socket? ReserveIfFree(int port)
    {
        try
        {
            return Reserve(port);
        }
        catch (SocketException)
        {
            return null;
        }
    }

    private static bool IsEndOfLink(Exception e) =>
        e is IOException or SocketException or OperationCanceledException or ObjectDisposedException;

    private void Close()
    {
        _running?.Cancel();
        _running = null;
        _socket.Dispose();
    }

    private async Task Accept(Socket listener, CancellationToken stop)
    {
        while (!stop.IsCancellationRequested)
        {
            try
            {
                Socket peer = await listener.AcceptAsync(stop);
                _ = Task.Run(() => Talk(peer, stop), CancellationToken.None);
            }
            catch (Exception e) when (IsEndOfLink(e))
            {
                // Either the host is stopping, or one peer gave up before it was taken.
            }
        }
    }

    private async Task Talk(Socket peer, CancellationToken stop)
    {
        try
        {
            await using var stream = new NetworkStream(peer, ownsSocket: true);
            peer.NoDelay = true;
            while (await WebRequest.Read(stream, stop) is { } request)
            {
                Requested.Enqueue(request.Path);
                FileFault fault = Faults?.Invoke(request.Path) ?? FileFault.None;
                WebAnswer answer = Answer(request, fault);
                bool breaksOff = fault is FileFault.CutOff or FileFault.Vanish;
                await stream.WriteAsync(answer.Head(), stop);
                if (request.Method != "HEAD")
                    await Send(stream, breaksOff ? answer.Body[..(answer.Body.Length / 2)] : answer.Body, stop);
                if (fault == FileFault.Vanish)
                    Stop();
                if (breaksOff || !request.KeepsAlive)
                    break;
            }
        }
        catch (Exception e) when (IsEndOfLink(e))
        {
            // The peer has gone, or the host is stopping.
        }
    }

    private WebAnswer Answer(WebRequest request, FileFault fault)
    {
        if (!request.IsRead)
            return new(HttpStatusCode.MethodNotAllowed, default, "Allow: GET, HEAD");
        if (fault == FileFault.Error)
            return new(HttpStatusCode.InternalServerError);
        if (fault == FileFault.Missing || ContentOf(request) is not { } content)
            return new(HttpStatusCode.NotFound);

        if (fault == FileFault.Corrupted && content.Length > 0)
            content[^1] ^= 1;
        return WebAnswer.OfFile(request, fault == FileFault.Truncated ? content[..(content.Length / 2)] : content);
    }

    private byte[]? ContentOf(WebRequest request) =>
        request.Path == VersionQuery ? VersionAnswer(request)
        : !request.Path.StartsWith(LanguageFolder, StringComparison.Ordinal) ? ReadFile(request.Path)
        : ReadLanguageFile(request.Path, RootOf(request)) is { } text ? Encoding.UTF8.GetBytes(text)
        : null;

    // The name by which the client came, which is also right behind a forwarded port.
    private string RootOf(WebRequest request) => $"http://{request.Headers.GetValueOrDefault("Host", Address)}";

    private byte[] VersionAnswer(WebRequest request) => JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, string>
    {
        ["v"] = Encoding.UTF8.GetString(ReadFile("version.txt") ?? []).Trim(),
        ["r"] = RootOf(request),
        ["p"] = "maps",
        ["game"] = _gameServer,
    });

    // The localisation system knows no relative addresses, so its files are packed with a gap for the host's.
    private string? ReadLanguageFile(string path, string root) =>
        ReadFile(path) is { } file ? Encoding.UTF8.GetString(file).Replace("{Host}", root) : null;

    private byte[]? ReadFile(string path)
    {
        string file = path.Contains('\0') ? "" : Path.GetFullPath(path, _folder);
        return file.StartsWith(_folder, StringComparison.Ordinal) && File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    private async Task Send(Stream stream, ReadOnlyMemory<byte> body, CancellationToken stop)
    {
        long began = Stopwatch.GetTimestamp(), rate = BytesPerSecond;
        for (int sent = 0; sent < body.Length; sent += Block)
        {
            int end = Math.Min(sent + Block, body.Length);
            if (rate > 0 && TimeSpan.FromSeconds((double)end / rate) - Stopwatch.GetElapsedTime(began) is { Ticks: > 0 } early)
                await Task.Delay(early, stop);
            await stream.WriteAsync(body[sent..end], stop);
        }
    }
}
