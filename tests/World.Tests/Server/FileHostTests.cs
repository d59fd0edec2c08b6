/*
 * Asks a real FileHost over HTTP for a ten-byte file and checks ranges, compression, the choice of
 * port and the border of the served folder. The test framework makes a new instance for each case,
 * so the constructor and Dispose give each one its own folder, host and client. Get sends the
 * requests, each with the one header under test.
 */
using System.Net;
using Velquin.Server;

namespace World.Tests;

public sealed class FileHostTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("velquin-host-");
    private readonly HttpClient _client = new(new SocketsHttpHandler { UseProxy = false });
    private readonly FileHost _host;

    public FileHostTests()
    {
        string served = _folder.CreateSubdirectory("Host").FullName;
        File.WriteAllText(Path.Combine(served, "a.txt"), "0123456789");
        // Lies one level above the served folder, just where "..%2Fsecret.txt" would lead if the
        // host followed it.
        File.WriteAllText(Path.Combine(_folder.FullName, "secret.txt"), "secret");
        _host = new FileHost(served);
    }

    public void Dispose()
    {
        // The folder goes last, when the host can no longer hold a file in it open.
        _client.Dispose();
        _host.Dispose();
        _folder.Delete(recursive: true);
    }

    /// <summary>
    /// The file's bytes are numbered 0 to 9. An end of 99 is therefore cut to 9, "-3" means the
    /// last three (7 to 9), and a start of 10 lies past the end, which gives 416 and only the
    /// length. The slash is escaped because the client would otherwise resolve the ".." itself
    /// before sending.
    /// </summary>
    [Theory]
    [InlineData("a.txt", "bytes=2-4", 206, "234", "bytes 2-4/10")]
    [InlineData("a.txt", "bytes=7-", 206, "789", "bytes 7-9/10")]
    [InlineData("a.txt", "bytes=8-99", 206, "89", "bytes 8-9/10")]
    [InlineData("a.txt", "bytes=-3", 206, "789", "bytes 7-9/10")]
    [InlineData("a.txt", "bytes=10-", 416, "", "bytes */10")]
    [InlineData("a.txt", "nonsense", 200, "0123456789", null)]
    [InlineData("..%2Fsecret.txt", "", 404, "", null)]
    public async Task Answers_ranges_and_stays_in_its_folder(string path, string range, int status, string body, string? sent)
    {
        using var answer = await Get(path, "Range", range);

        Assert.Equal((HttpStatusCode)status, answer.StatusCode);
        Assert.Equal(body, await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
        Assert.Equal(sent, answer.Content.Headers.ContentRange?.ToString());
    }

    [Fact]
    public void A_port_that_is_taken_gives_way_to_a_free_one()
    {
        using var second = new FileHost(_folder.FullName, port: _host.Port);

        Assert.NotEqual(_host.Port, second.Port);
    }

    /// <summary>
    /// A quality of 0 means that gzip is not wanted, so finding the word in the header is not
    /// enough.
    /// </summary>
    [Theory]
    [InlineData("br, gzip", true)]
    [InlineData("gzip;q=0", false)]
    public async Task Compresses_only_for_those_who_ask(string accepted, bool isCompressed)
    {
        using var answer = await Get("a.txt", "Accept-Encoding", accepted);

        Assert.Equal(isCompressed, answer.Content.Headers.ContentEncoding.Contains("gzip"));
    }

    private Task<HttpResponseMessage> Get(string path, string header, string value)
    {
        var request = new HttpRequestMessage(HttpMethod.Get, $"http://{_host.Address}/{path}");
        // The checked way of adding a header would throw on a value such as "nonsense".
        request.Headers.TryAddWithoutValidation(header, value);
        return _client.SendAsync(request, TestContext.Current.CancellationToken);
    }
}
