/*
 * Tests the static bridges to the host app by calling them and reading what arrives in Calls and
 * in the log. StartPhone switches App.Kind to Android and plugs in the simulated host; a test that
 * only sets App.Kind to Android gets a platform whose host is missing. Answers from the host enter
 * through Receive, which delivers a message and steps. Calls keeps growing during a test, so the
 * order of clearing, calling and counting matters.
 */
using System.Collections;
using System.Reflection;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using lorvansdk;

namespace Client.Tests;

/// <summary>Calls into the host app, with a host, with a failing one and without.</summary>
public sealed class HostBridgeTests : HostTest
{
    [Theory]
    [InlineData(PlatformKind.Linux)]
    [InlineData(PlatformKind.IPhone)]
    [InlineData(PlatformKind.Android)]
    public void Every_call_ends_cleanly_without_a_host_and_is_known_to_the_simulated_one(PlatformKind kind)
    {
        if (kind == PlatformKind.Android)
            StartPhone();
        App.Kind = kind;
        LorvanSdk.Initialize();

        Type[] bridges = [typeof(AndroidNative), typeof(NativeInterface), typeof(LorvanSdk), typeof(AndroidNativeMedia)];
        // These methods, and those with "Screen" in their name, need more than sample arguments.
        // Any other public static method added to a bridge type is picked up by the reflection
        // below without being listed.
        string[] needMore = [nameof(AndroidNative.GetMainActivity), nameof(LorvanSdk.dumpUserInfoAndDo), nameof(LorvanSdk.reportGameRole)];
        foreach (MethodInfo method in bridges.SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .Where(method => !needMore.Contains(method.Name) && !method.Name.Contains("Screen")))
        {
            // Calling an iterator method only creates its IEnumerator, so the routine is started
            // to make its body run during the steps below.
            if (method.Invoke(null, [.. method.GetParameters().Select(each => Sample(each.ParameterType))]) is IEnumerator routine)
                RoutineProxy.Start(routine);
        }
        Step(5);

        Assert.DoesNotContain(Logged, entry => entry.IsError);

        // Delegates and other reference types without a sample get null, so a bridge method has to
        // cope with a missing callback.
        static object? Sample(Type type) => type == typeof(string) ? "1" : type == typeof(string[]) ? new[] { "a" }
            : type == typeof(byte[]) ? new byte[1] : type.IsValueType ? Activator.CreateInstance(type) : null;
    }

    [Fact]
    public void Questions_have_one_answer_off_Android_and_another_when_the_host_fails()
    {
        Assert.Equal([true, true, false, false, "", ""], Answers());

        // The kind is Android but no host is set, so the calls fail: the two answers that were
        // true turn false, and the six questions leave six errors.
        App.Kind = PlatformKind.Android;
        Assert.Equal([false, false, false, false, "", ""], Answers());
        Assert.Equal(3, Logged.Count(entry => entry.Level == ConsoleLevel.Exception));
        Assert.Equal(6, TakeErrors("There is no host app"));

        static object[] Answers() =>
        [
            NativeInterface.CheckNecessaryPermisson(), NativeInterface.JoinQQGroup("key"), Utils.IsAppInstalled("app"),
            Utils.IsPushPermissionOn(), NativeInterface.GetOaid(), AndroidNative.GetTextFromClipboard(),
        ];
    }

    [Fact]
    public void The_phone_shares_the_desktops_clipboard_and_clock()
    {
        StartPhone();
        Utils.CopyStrToClipboard("$0 渡");
        Pass(2, longestFrame: 0.2);

        Assert.Equal(("$0 渡", "$0 渡"), (App.Clipboard, AndroidNative.GetTextFromClipboard()));
        Assert.InRange(Utils.GetAndroidSystemClockUptimeMillis(), 1999, 2001);
    }

    [Theory]
    [InlineData("0", 1)]
    [InlineData("3", 0)]
    public void A_product_query_waits_for_the_store_and_is_not_repeated(string setupResult, int queries)
    {
        StartPhone();
        AndroidNative.QueryProductInfo(["a", "b"]);
        Step(3);
        // The query is still waiting here and must outlive the scene in which it was made.
        UnloadScene();
        Assert.Empty(CallsOf("loadProductList"));

        Receive(Native.ObjectName, "OnSetupComplete", setupResult);
        Step(2);
        Assert.Equal(queries, CallsOf("loadProductList").Length);
        AndroidNative.QueryProductInfo(["a", "b"]);
        AndroidNative.QueryProductInfo(["b", "a"]);

        // After a good setup three queries make two calls: the repeated "a,b" is dropped, while
        // "b,a" counts as different because the order matters. After a failed setup there is no
        // call and one error, 1 - 0.
        Assert.Equal(queries == 1 ? ["a,b", "b,a"] : [], CallsOf("loadProductList"));
        Assert.Equal(1 - queries, TakeErrors("Setup Failed."));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_identifier_is_made_once_survives_a_restart_and_stays_out_of_the_log(bool onPhone)
    {
        if (onPhone)
            StartPhone();
        string made = NativeInterface.deviceUniqueIdentifier;
        Assert.Equal(made, NativeInterface.deviceUniqueIdentifier);
        Assert.Equal(onPhone ? 1 : 0, CallsOf("getDeviceUuid").Length);

        GameLoop.Reset(Time);

        Assert.Equal(made, NativeInterface.deviceUniqueIdentifier);
        Assert.Matches("^[A-Za-z0-9/]{12,22}$", made);
        AssertNeverLogged(made);
    }

    [Fact]
    public void The_screen_is_shared_as_a_PNG_of_the_window()
    {
        using var window = Window.Open("Share", 96, 64, offscreen: true);
        StartPhone();
        Make<Camera>().Background = Color.Red;

        NativeInterface.CaptureFullScreenImageAndCallSystemShare("Look", 2);
        Step(3);

        byte[] file = File.ReadAllBytes(Path.Combine(App.PersistentPath, "Shared.png"));
        Texture shared = Texture.Decode(file)!;
        // A PNG has one byte before the letters, hence offset 1. The pixel 95, 63 is the far
        // corner of the 96 by 64 window.
        Assert.Equal("PNG"u8, file.AsSpan(1, 3));
        Assert.Equal((96, 64, Color.Red), (shared.Width, shared.Height, shared.GetPixel(95, 63)));
        Assert.EndsWith("Look,2", Assert.Single(CallsOf("UmengShareImage")));
    }

    [Fact]
    public void Media_players_close_up_over_a_missing_file_and_only_a_playing_one_is_rewound()
    {
        StartPhone().Called += call => _ = call.Arguments.Contains("Audio/gone") ? throw new FileNotFoundException("Audio/gone") : 0;
        RoutineProxy.Start(AndroidNativeMedia.Initialize(["first", "gone", "third"]));
        StepUntil(() => AndroidNativeMedia.isInitialized);
        ExpectError("Audio/gone");
        Calls.Clear();

        AndroidNativeMedia.play(-1);
        // With "gone" dropped, "first" is player 0 and "third" is player 1, so 2 is past the end
        // and must not reach the host.
        AndroidNativeMedia.play(2);
        Assert.Empty(Calls);

        AndroidNativeMedia.play(1, 0.5f);
        AndroidNativeMedia.pause(1);
        AndroidNativeMedia.stop(1);
        Assert.Single(CallsOf("seekTo"));
        AndroidNativeMedia.resume(1);
        AndroidNativeMedia.stop(1);
        Assert.Equal(2, CallsOf("seekTo").Length);

        Assert.Equal([0.5f, 0.5f], Calls.Single(call => call.Member == "setVolume").Arguments);
        Assert.Equal((2.5f, 2.5f), (AndroidNativeMedia.getDuration(1), AndroidNativeMedia.getDuration(1)));
        Assert.Single(CallsOf("getDuration"));
    }

    /// <summary>
    /// The unclosed bracket in the last row would be an invalid regular expression, so the model
    /// has to be taken as plain text. A name without the model comes back whole.
    /// </summary>
    [Theory]
    [InlineData("iPhone", "Anna's iPhone", "Anna")]
    [InlineData("iPhone", "“小明”的 iPhone", "小明")]
    [InlineData("iPhone", "iPhone de Juan", " Juan")]
    [InlineData("iPhone", "Kitchen", "Kitchen")]
    [InlineData("iPad (9th", "Anna's iPad (9th", "Anna")]
    public void The_owner_is_read_from_an_iPhones_name(string model, string name, string owner)
    {
        IOSNative.deviceModel = model;
        Assert.Equal(owner, IOSNative.IOSDeviceName(name));
    }
}
