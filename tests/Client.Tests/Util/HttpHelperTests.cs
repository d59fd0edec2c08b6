/*
 * The web helpers run here against a small server inside the test. Run starts a helper's routine
 * and steps frames until it ends; Done and Error write the outcome into _calls, and the server
 * keeps the requests it received. A test then compares both sides, what the caller was told and
 * what went over the wire. Name lookups are replaced, so no test depends on a real name server.
 */
using System.Collections;
using System.Net;
using Engine;
using Engine.Time;
using Pbdef;
using Velquin.Testing;

namespace Client.Tests;

public sealed class HttpHelperTests : ClientTest
{
    private readonly TestHttpServer _server = new();
    /// <summary>
    /// Outcomes in the order they came, with the prefix "done " or "error ". Its length shows
    /// whether a callback ran twice or not at all.
    /// </summary>
    private readonly List<string> _calls = [];

    /// <summary>
    /// By default a lookup finds no address, so only the mirror is left as a fallback. A test that
    /// needs an address sets its own lookup.
    /// </summary>
    public HttpHelperTests() => DnsResolver.LookUp = _ => Task.FromResult<IPAddress[]>([]);

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Four requests run one after the other, which fixes the order of the methods below. With
    /// status 404 the body "fine" is ignored and the error names the status.
    /// </summary>
    [Theory]
    [InlineData(200, "done fine")]
    [InlineData(404, "error HTTP 404")]
    public void Every_kind_of_request_calls_back_once(int status, string expected)
    {
        string url = _server.Serve("/a", "fine", status);
        Run(Utils.ProcessWebRequest(url, Done, Error));
        Run(Utils.ProcessPostWebRequest(url, new() { ["k"] = "v" }, Done, Error));
        Run(Utils.ProcessPutWebRequest(url, [1], Done, Error));
        Run(Utils.ProcessDownloadBytes(url, bytes => Done(System.Text.Encoding.UTF8.GetString((byte[])bytes)), Error));
        // This one is no routine and returns before its answer is there, so four calls are counted
        // first and the fifth only after some frames.
        Utils.ProcessPutWebRequestNotCortinue(url, [1], Done, Error);
        Assert.Equal(4, _calls.Count);
        Step(5);

        Assert.Equal(Enumerable.Repeat(expected, 5), _calls);
        Assert.Equal(["GET", "POST", "PUT", "GET", "PUT"], _server.Requests.Select(request => request.Method));
        Assert.All(_server.Requests, request => Assert.Equal("max-age=0, no-cache, no-store", request.Headers["Cache-Control"]));
    }

    /// <summary>
    /// An empty address and a missing body end the routine silently, with neither callback. A null
    /// address for a download and one without a host do call Error, once each.
    /// </summary>
    [Fact]
    public void Missing_input_calls_nothing_and_a_bad_address_is_an_error()
    {
        Run(Utils.ProcessWebRequest("", Done, Error));
        Run(Utils.ProcessPutWebRequest(_server.Url(), null, Done, Error));
        Assert.Empty(_calls);

        Run(Utils.ProcessDownloadBytes(null, _ => Done(""), Error));
        Run(Utils.ProcessWebRequestMultiUrl("http://", Done, Error, sendDnsReq: true));
        Assert.Equal([true, true], _calls.Select(call => call.StartsWith("error")));
    }

    /// <summary>
    /// Addresses replace only the host, not the same text in the query; the repeated one is dropped
    /// and the IPv6 one gets brackets. The mirror path is made of host parts, port, date, path and
    /// hour, then the query sorted and without ts. At 9:47 the first mirror path carries the minute
    /// rounded down to 45, the second only the hour.
    /// </summary>
    [Fact]
    public void Fallbacks_are_the_addresses_and_then_the_two_mirror_paths()
    {
        TimeSource.Current = new ManualTimeSource(new DateTime(2024, 3, 5, 9, 47, 0, DateTimeKind.Local));
        WebSettings.Current.MirrorBaseUrl = "http://m/x";
        var uri = new Uri("http://h1.w2:8080/p/q.json?ts=1&y=h1.w2&x=3");

        Assert.Equal(
            [
                "http://10.0.0.1:8080/p/q.json?ts=1&y=h1.w2&x=3",
                "http://[::2]:8080/p/q.json?ts=1&y=h1.w2&x=3",
                "http://m/x/h1/w2/8080/20240305/_p_q.json.9.45.x=3_y=h1.w2",
                "http://m/x/h1/w2/8080/20240305/_p_q.json.9.x=3_y=h1.w2",
            ],
            Utils.FallbackUrls(uri, ["10.0.0.1", "::2", "10.0.0.1"], withMirror: true));
    }

    /// <summary>
    /// The lookup knows just the alias, and the server refuses requests whose Host is localhost.
    /// Two requests in all mean that the alias's address was tried right after the failure and the
    /// mirror not at all.
    /// </summary>
    [Fact]
    public void An_address_of_an_alias_steps_in_before_the_mirror()
    {
        WebSettings.Current.MirrorBaseUrl = _server.Url("/m");
        DnsResolver.LookUp = name => Task.FromResult<IPAddress[]>(name == "d007.localhost" ? [IPAddress.Loopback] : []);
        _server.On("/a", exchange => exchange.Answer("fine", exchange.Headers["Host"].StartsWith("localhost") ? 502 : 200));

        Run(Utils.ProcessWebRequestMultiUrl($"http://localhost:{_server.Port}/a", Done, Error, sendDnsReq: true));

        Assert.Equal(("done fine", 2), (Assert.Single(_calls), _server.Requests.Count));
    }

    /// <summary>
    /// Only the mirror path with the hour alone is served, so the one with the minute fails first:
    /// the original and two mirror paths make three requests in both cases. If all fail, the caller
    /// hears the original's 503 and not the mirror's error.
    /// </summary>
    [Theory]
    [InlineData(true, "done mirrored")]
    [InlineData(false, "error HTTP 503")]
    public void The_mirror_steps_in_or_the_first_error_is_told(bool isMirrored, string expected)
    {
        WebSettings.Current.MirrorBaseUrl = _server.Url("/m");
        if (isMirrored)
            _server.Serve($"/m/127/0/0/1/{_server.Port}/{GameClock.LocalNow:yyyyMMdd}/_a.{GameClock.LocalNow.Hour}._", "mirrored");

        Run(Utils.ProcessWebRequestMultiUrl(_server.Serve("/a", "", 503), Done, Error, sendDnsReq: true));

        Assert.Equal((expected, 3), (Assert.Single(_calls), _server.Requests.Count));
    }

    /// <summary>
    /// The first sixteen bytes arrive changed and the two after them stay 0. The caller's array
    /// must remain as it was, so the scrambling may not work in place. The space in the extension
    /// arrives as a plus sign.
    /// </summary>
    [Fact]
    public void An_upload_is_scrambled_on_the_wire_only_and_reports_until_its_end()
    {
        WebSettings.Current.UploadScramble = 0x1F0;
        var file = new byte[18];
        List<float> progress = [];

        Run(Utils.UploadFileToServer(_server.Serve("/up", "id 7"), "a b", file, Done, () => Error(""), progress.Add));
        // Time goes on after the end to show that no further report follows the first.
        Pass(1);

        Assert.Equal(("done id 7", "/up?ext=a+b"), (Assert.Single(_calls), _server.Requests[0].Target));
        Assert.Equal("F0F87C3EF0F87C3EF0F87C3EF0F87C3E0000", Convert.ToHexString(_server.Requests[0].Body));
        Assert.Equal(new byte[18], file);
        Assert.Equal([0], progress);
    }

    /// <summary>
    /// StartWithoutStop keeps the routine alive when the scene is unloaded. The first report and
    /// one for each of the five steps of 0.1 make six; the five steps after Stop add none.
    /// </summary>
    [Fact]
    public void An_upload_that_outlasts_its_scene_goes_on_reporting()
    {
        int reports = 0;
        string url = _server.On("/up", exchange => exchange.Hang());
        var upload = RoutineProxy.StartWithoutStop(Utils.UploadFileToServer(url, "", [1], Done, () => Error(""), _ => reports++));
        UnloadScene();
        // The server never answers, so the arrival of the request is what ends this wait.
        StepWhileWorkRuns(() => _server.Requests.Count == 1);
        Step(5, 0.1);
        RoutineProxy.Stop(upload);
        Step(5, 0.1);

        Assert.Equal(6, reports);
    }

    /// <summary>
    /// The exception from the progress callback is logged and must not end the routine, or the
    /// caller would never learn the result.
    /// </summary>
    [Fact]
    public void An_upload_tells_its_end_although_its_progress_report_fails()
    {
        Run(Utils.UploadFileToServer(_server.Serve("/up", "id 7"), "", [1], Done, () => Error(""), _ => throw new IOException("no label")));

        ExpectError("no label");
        Assert.Equal(["done id 7"], _calls);
    }

    /// <summary>
    /// An empty answer is a valid message with its defaults, so it succeeds with 0. An answer that
    /// cannot be read leaves Race at 0, calls Error and logs the message's type.
    /// </summary>
    [Theory]
    [InlineData("CAM=", "done 3")]
    [InlineData("", "done 0")]
    [InlineData("<html>", "error 0")]
    [InlineData("CA==", "error 0")]
    public void A_message_is_filled_from_the_answer_or_the_request_fails(string answer, string expected)
    {
        var message = new RaceTowerBattleReq();
        Run(Utils.RequestPbMsgByHttp(
            _server.Serve("/m", answer), message, () => Done($"{message.Race}"), () => Error($"{message.Race}"), null));

        Assert.Equal([expected], _calls);
        if (expected.StartsWith("error"))
            ExpectError(nameof(RaceTowerBattleReq));
    }

    [Fact]
    public void A_server_that_never_answers_ends_in_an_error()
    {
        // Frames must not wait for the hanging request, or the time that aborts it would never
        // pass.
        GameLoop.WaitsForWork = false;
        RoutineProxy.Start(Utils.ProcessWebRequest(_server.On("/a", exchange => exchange.Hang()), Done, Error));
        Pass(121, longestFrame: 0.1);

        Assert.Equal(["error Request aborted"], _calls);
    }

    /// <summary>
    /// Steps frames until the routine has ended, so its callbacks have run by the next line of the
    /// test.
    /// </summary>
    private static void Run(IEnumerator routine)
    {
        var handle = RoutineProxy.Start(routine)!;
        StepUntil(() => handle.IsDone);
    }

    private void Done(string text) => _calls.Add("done " + text);

    private void Error(string text) => _calls.Add("error " + text);
}
