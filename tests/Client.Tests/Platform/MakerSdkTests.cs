/*
 * Plays the maker's account SDK and web view against the simulated phone and follows messages in
 * both directions. The constructor sets the target platform, starts the phone and initializes both
 * sides before it listens to four events. From there a test either calls LorvanSdk and steps until
 * the answer arrives, or injects a raw message with Receive. Results are read from Heard, Calls
 * and the log, so a test that counts calls has to allow for those made during the start.
 */
using System.Text.Json.Nodes;
using Engine.Platform;
using Engine.Scene;
using glib;
using lorvansdk;

namespace Client.Tests;

/// <summary>The maker's account SDK and web view on the simulated phone, and what their messages can and cannot do.</summary>
public sealed class MakerSdkTests : HostTest
{
    private const string Sdk = LorvanSdk.SCENEOBJECT_NAME;
    private const string WebView = LorvanWebView.SCENEOBJECT_NAME;

    public MakerSdkTests()
    {
        GameSettings.Instance.TargetPlatform = Platform.Corvane;
        StartPhone();
        LorvanSdk.Initialize();
        LorvanWebView.Initialize();
        Listen("OnLorvanSdkLoginSuccess", "OnLorvanSdkLogoutSuccess", "OnSdkInvokeSwitchAccount", "OnPayCancel");
    }

    [Fact]
    public void A_player_logs_in_cancels_a_payment_and_logs_out_after_a_second_start_of_the_SDK()
    {
        UserInfo? user = null;
        EventCenter.AddListener("OnLorvanSdkLoginSuccess", record => user = (UserInfo?)record);
        G.GlobalDataSystem.Set("LorvanSdkSwitchAccountAndLogin", "somebody");
        // The constructor has already started the SDK once. This second start must not leave a
        // second message handler, and the handler must survive the unloading of the scene.
        LorvanSdk.Initialize();
        UnloadScene();

        LorvanSdk.Login(true);
        // The answer is delivered with the next step and not inside the call, so nobody is logged
        // in yet.
        Assert.Null(user);
        Step();
        LorvanSdk.Pay("g", "Jade", "", "1", "order-7", "", "", "6.00", "6.00", "1", "s", "1", "r", "1", "0", "1");
        LorvanSdk.Logout();
        Step();

        Assert.Equal(("1001", "simulated-token", ""), (user!.uid, user.token, user.bindEmail));
        // The record is written as its type name, which is why the token does not appear in what
        // was heard.
        Assert.Equal(["OnLorvanSdkLoginSuccess lorvansdk.UserInfo", "OnPayCancel order-7", "OnLorvanSdkLogoutSuccess"], Heard);
        Assert.Null(G.GlobalDataSystem.Get("LorvanSdkSwitchAccountAndLogin"));
        Assert.Equal("simulated-oaid", Preferences.Get("android_oaid", ""));
        Assert.Single(SceneObject.FindAll<LorvanSdkMsgHandler>());
        AssertNeverLogged("simulated-token");
    }

    /// <summary>
    /// An order id that comes as the number 7 must be handed on as text. The last row is valid JSON
    /// but an array, which is refused before an event is raised. The colon in "onLoginFailed：" is
    /// the full-width one and has to match exactly.
    /// </summary>
    [Theory]
    [InlineData("onPayFailed", """{"cpOrderId":7}""", "OnPayCancel 7", "onPayFailed 7")]
    [InlineData("onPaySuccess", """{"cpOrderId":7}""", "", null)]
    [InlineData("onSwitchAccountSuccess", "{}", "OnLorvanSdkLogoutSuccess", null)]
    [InlineData("onSdkInvokeSwitchAccount", "{}", "OnSdkInvokeSwitchAccount", null)]
    [InlineData("onLoginFailed", """{"msg":"banned"}""", "", "onLoginFailed： banned")]
    [InlineData("onLoginSuccess", "[1]", "", "not a JSON object")]
    public void A_message_raises_its_event_or_none(string method, string text, string heard, string? error)
    {
        Receive(Sdk, method, text);

        Assert.Equal(heard, string.Concat(Heard));
        if (error != null)
            ExpectError(error);
    }

    /// <summary>
    /// The names have to match exactly: "onSuccess" is accepted elsewhere, "onSucceed" is not. The
    /// warning may name the method but must not repeat the text that came with it.
    /// </summary>
    [Theory]
    [InlineData(Sdk, "onSucceed")]
    [InlineData(Sdk, "CancelCalls")]
    [InlineData(Sdk, "RunRoutine")]
    [InlineData(WebView, "ClearWebViewMsgHandler")]
    [InlineData(Native.ObjectName, "Install")]
    [InlineData(Native.ObjectName, "FirstFrame")]
    public void A_message_reaches_only_marked_methods(string target, string method)
    {
        Calls.Clear();

        Receive(target, method, Secret);

        ExpectWarning($"takes the host message \"{method}\"");
        Assert.Empty(Calls);
        AssertNeverLogged(Secret);
    }

    /// <summary>
    /// The rows hide the secret in nested values, in a query string, under keys in different case
    /// and in malformed JSON, where masking cannot depend on a successful parse.
    /// </summary>
    [Theory]
    [InlineData(Native.ObjectName, "OnTransactionComplete", $$"""{"receipt":"{{Secret}}"}""")]
    [InlineData(Native.ObjectName, "Log", $"pwd={Secret}")]
    [InlineData(Sdk, "onLoginSuccess", $$"""{"a":tru,"userToken":"{{Secret}}"}""")]
    [InlineData(Sdk, "onSuccess", $$"""{"list":[{"accessToken":{"value":"{{Secret}}"} }]}""")]
    [InlineData(Sdk, "onSuccess", $$"""{"bindPhone":"{{Secret}}","openId":"{{Secret}}"}""")]
    [InlineData(Sdk, "onFail", $$"""{"url":"https://a.example/?Token={{Secret}}"}""")]
    [InlineData(WebView, "HandleFunc", $$"""{"password":"{{Secret}}"}""")]
    [InlineData(WebView, "HandleFunc", $$"""{"password":"{{Secret}}""")]
    public void No_secret_reaches_the_log(string target, string method, string text)
    {
        Step();
        // At least two new entries are demanded below, so the test cannot pass merely because
        // nothing was logged.
        int before = Logged.Count;

        Receive(target, method, text);
        AndroidNative.FinishTransaction(Secret);

        Assert.True(Logged.Count >= before + 2);
        AssertNeverLogged(Secret);
        TakeErrors("");
    }

    [Fact]
    public void The_check_for_landscape_is_replaced_and_not_doubled()
    {
        for (int second = 0; second < 2; second++)
        {
            Screen.Orientation = ScreenOrientation.Portrait;
            Receive(Sdk, "rectifyScreen");
            Pass(1);
        }
        // No message follows this turn, so the check that is already running has to correct it:
        // not yet after 0.5 seconds, but by 1.1 seconds.
        Screen.Orientation = ScreenOrientation.Portrait;

        Pass(0.5);
        Assert.Equal(ScreenOrientation.Portrait, Screen.Orientation);
        Pass(0.6);
        Assert.Equal(ScreenOrientation.LandscapeLeft, Screen.Orientation);
    }

    [Fact]
    public void The_role_is_reported_once_somebody_is_logged_in()
    {
        LorvanSdk.dumpUserInfoAndDo("reportGameRoleLevelUp");
        ExpectError("nobody is logged in");

        foreach ((string key, object value) in new (string, object)[] { ("serverId", 5u), ("name", "Jin"), ("uid", 9ul), ("lv", 12u) })
            G.S.DataSystem.Set(key, value);
        LorvanSdk.dumpUserInfoAndDo("reportGameRoleLevelUp");

        // The order is server 5, an empty value, name, uid 9, level 12 and 0. The empty value and
        // the 0 stand where no data was set above.
        Assert.Equal(["5,,Jin,9,12,0"], CallsOf("reportGameRoleLevelUp"));
    }

    [Fact]
    public void Only_the_handler_of_the_last_web_page_hears_its_calls_and_only_while_it_is_open()
    {
        const string Call = """{"__func_name__":"done","score":3}""";
        App.UrlOpened += Heard.Add;
        Open("https://a.example/", "first");
        Open("https://b.example/", "second");
        // A refused address must neither be opened nor replace the current handler, so the next
        // call still goes to "second".
        Open("file:///etc/passwd", "refused");

        Receive(WebView, "HandleFunc", Call);
        // Without "__func_name__" the call is reported as invalid and "second" does not hear the
        // score 4.
        Receive(WebView, "HandleFunc", """{"score":4}""");
        Receive(WebView, "__onDestroy");
        Receive(WebView, "HandleFunc", Call);

        Assert.Equal(["https://a.example/", "https://b.example/", "second 3"], Heard);
        Assert.Equal(2, CallsOf("openWebView").Length);
        ExpectError("invalid webview call");

        void Open(string url, string name)
        {
            var handler = new LorvanWebViewCallCommonHandler();
            handler.SetActionCallBack((JsonNode data) => Heard.Add($"{name} {data["score"]}"));
            LorvanWebView.OpenWebView(url, handler);
        }
    }
}
