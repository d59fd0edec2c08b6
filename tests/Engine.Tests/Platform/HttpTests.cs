/*
 * Sends requests to a small server of the test's own and checks what HttpRequest and WebLoader
 * report. A request is sent, a Step lets the frame take in the finished answer, and only then are
 * status, body and error read. Handlers given to the server with On decide how it answers,
 * including cut, silent and overlong answers. The tests of progress and of time-outs control the
 * waiting themselves instead of relying on a plain Step.
 */
using System.IO.Compression;
using Engine.Assets;
using Engine.Platform;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class HttpTests : EngineTest
{
    private readonly TestHttpServer _server = new();

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void An_answer_arrives_in_the_next_stepped_frame_through_redirect_and_compression()
    {
        using var packed = new MemoryStream();
        // The gzip stream must be closed before the bytes are taken from packed, as its last block
        // is only written then.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write("\uFEFF你好"u8);
        _server.On("/new", exchange => exchange.Answer(packed.ToArray(), 200, "Content-Encoding: gzip", "X-Edition: 7"));

        HttpRequest request = HttpRequest.Get(_server.On("/old", exchange => exchange.Answer([], 302, "Location: /new"))).Send();
        // Send returns before anything has arrived, so the request still shows its empty state.
        Assert.Equal((false, 0f, 0f, ""), (request.IsDone, request.Progress, request.UploadProgress, request.Text));
        Step();

        // The text comes without the byte order mark that the body began with.
        Assert.Equal((true, 200, null, "你好", 1f), (request.IsDone, request.Status, request.Error, request.Text, request.Progress));
        Assert.Equal("7", request.ResponseHeaders["x-edition"]);
    }

    [Fact]
    public void Bodies_and_headers_reach_the_server()
    {
        string url = _server.Serve("/in", "");
        // The pattern repeats after 251 bytes, which does not fit evenly into blocks of a power of
        // two, so a lost or swapped block would change the content.
        byte[] file = [.. Enumerable.Range(0, 200_000).Select(i => (byte)(i % 251))];
        HttpRequest put = HttpRequest.Put(url, file);
        put.Headers["Pragma"] = "no-cache";
        put.Send();
        // Stepping between the two sends fixes their order in the server's list.
        Step();
        HttpRequest.PostForm(url, new Dictionary<string, string> { ["a b"] = "1&2=é", ["c"] = "" }).Send();
        Step();

        Assert.Equal(file, _server.Requests[0].Body);
        Assert.Equal(("PUT", "no-cache", 1f), (_server.Requests[0].Method, _server.Requests[0].Headers["Pragma"], put.UploadProgress));
        // Names and values are escaped apart from each other, so the & and = inside a value cannot
        // split it, and an empty value keeps its equals sign.
        Assert.Equal("a%20b=1%262%3D%C3%A9&c=", _server.Requests[1].Text);
        Assert.Equal("application/x-www-form-urlencoded", _server.Requests[1].Headers["Content-Type"]);
    }

    [Fact]
    public void A_bad_status_is_an_http_error_that_keeps_its_body()
    {
        string url = _server.Serve("/busy", "later", 503);
        HttpRequest request = HttpRequest.Get(url).Send();
        var loader = new WebLoader(url);
        Step();

        // An answer that arrived whole counts as an HTTP error, not a network error, whatever its
        // status.
        Assert.Equal((true, false, 503, "later"), (request.IsHttpError, request.IsNetworkError, request.Status, request.Text));
        Assert.Contains("503", loader.Error);
    }

    [Theory]
    [InlineData("{0}/cut")]
    [InlineData("{0}/boast")]
    [InlineData("{0}/mute")]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("ftp://127.0.0.1/file")]
    [InlineData("file:///no/such/file")]
    [InlineData("")]
    public void Whatever_gives_no_whole_answer_is_a_network_error(string url)
    {
        _server.On("/cut", exchange => SendPart(exchange, announced: 100, sent: 50));
        _server.On("/boast", exchange => SendPart(exchange, announced: long.MaxValue / 2, sent: 50));
        _server.On("/mute", _ => Task.CompletedTask);

        HttpRequest request = HttpRequest.Get(string.Format(url, _server.Url())).Send();
        // Even an address that can fail at once, such as the empty one, reports its failure only
        // in the next frame.
        Assert.False(request.IsDone);
        Step();

        Assert.Equal((true, false, 0), (request.IsNetworkError, request.IsHttpError, request.Bytes.Length));
        Assert.NotEmpty(request.Error!);
    }

    /// <summary>
    /// The limit is inclusive: 1000 bytes pass at 1000. At 999 nothing is kept, not even the part
    /// that fitted, whether the length was announced or only shows while reading.
    /// </summary>
    [Theory]
    [InlineData(null, 1000, 1000)]
    [InlineData(null, 999, 0)]
    [InlineData(1000L, 999, 0)]
    public void An_answer_may_be_as_long_as_allowed_and_no_longer(long? announced, int mostBytes, int received)
    {
        HttpRequest request = HttpRequest.Get(_server.On("/", exchange => SendPart(exchange, announced, sent: 1000)));
        request.MostBytes = mostBytes;
        request.Send();
        Step();

        Assert.Equal(received, request.Bytes.Length);
    }

    [Theory]
    [InlineData(4000L)]
    [InlineData(null)]
    public void Progress_grows_with_every_block(long? announced)
    {
        using var more = new SemaphoreSlim(0);
        var loader = new WebLoader(_server.On("/slow", async exchange =>
        {
            await exchange.SendHead(announced);
            for (int block = 0; block < 4; block++)
            {
                // The server holds back each block until the test releases it, so a rise in
                // progress can be tied to one block.
                await more.WaitAsync();
                await exchange.Send(new byte[1000]);
            }
        }));

        for (int block = 0; block < 4; block++)
        {
            // Read before the release; afterwards the block might already be counted, and the wait
            // for a further rise would not end.
            float before = loader.Progress;
            more.Release();
            StepWhileWorkRuns(until: () => loader.Progress > before);
        }

        // The last block can raise the progress before the request is marked as done.
        StepWhileWorkRuns(until: () => loader.IsDone);
        Assert.Equal((1f, 4000), (loader.Progress, loader.Bytes.Length));
    }

    [Fact]
    public void A_silent_server_is_left_by_time_out_or_abort()
    {
        // Otherwise a step would wait for the two requests, which are never answered.
        GameLoop.WaitsForWork = false;
        string url = _server.On("/silent", exchange => exchange.Hang());
        HttpRequest limited = HttpRequest.Get(url), patient = HttpRequest.Get(url).Send();
        limited.TimeoutSeconds = 15;
        limited.Send();

        Step(seconds: 14.9);
        Assert.False(limited.IsDone);
        // The steps add up to 15.1 seconds, just beyond the limit of 15; the request without a
        // limit goes on.
        Step(seconds: 0.2);
        Assert.Equal(("Request timeout", false), (limited.Error, patient.IsDone));

        patient.Dispose();
        Assert.Equal((true, "Request aborted"), (patient.IsDone, patient.Error));
    }

    [Theory]
    [InlineData("")]
    [InlineData("file://")]
    [InlineData("File:")]
    public void Local_content_is_there_at_once_unless_only_the_web_is_allowed(string prefix)
    {
        // The name holds a literal %20 and a space, so a path that was unescaped on the way would
        // miss the file.
        string path = Path.Combine(TempFolder, "100%20 sure.txt");
        File.WriteAllText(path, "mine");

        Assert.Equal("mine", new WebLoader(prefix + path).Text);

        var fromStranger = new WebLoader(prefix + path, webOnly: true);
        Step();
        Assert.Equal((true, ""), (fromStranger.Error != null, fromStranger.Text));
    }

    /// <summary>
    /// Announces one length and sends another, so that the two can disagree; null sends the head
    /// without a length.
    /// </summary>
    private static async Task SendPart(HttpExchange exchange, long? announced, int sent)
    {
        await exchange.SendHead(announced);
        await exchange.Send(new byte[sent]);
    }
}
