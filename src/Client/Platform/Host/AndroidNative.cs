using System.Collections;
using System.Globalization;
using System.Text.Json.Nodes;
using Engine;
using Engine.Platform;
using Engine.Scene;

/// <summary>
/// The game's side of the Android host app: static calls into it, and as a component the receiver of its answers.
/// This file holds the store, the permissions and the answers.
/// </summary>
public sealed partial class AndroidNative : Component
{
    private const string BluePayPlugin = "com.orvalis.base.billing.BluePayPlugin";
    private const string UnknownLanguage = "Unknown";
    private const int NotAnswered = -1;
    private const string Granted = "1";
    private const string Refused = "0";

    /// <summary>The device's language code, as the scripts set it.</summary>
    public static string language = UnknownLanguage;

    /// <summary>The store's answer for <see cref="pids"/>, once it has come.</summary>
    public static JsonNode? products;

    private static string? pids;
    private static int isSupported = NotAnswered;
    private static bool isBluePayInited;

    static AndroidNative() => GameLoop.Resetting += () =>
    {
        language = UnknownLanguage;
        products = null;
        pids = null;
        isSupported = NotAnswered;
        isBluePayInited = false;
    };

    public static bool IsSupported => isSupported == 0;

    /// <summary>How the store's set-up ended: -1 not yet, 0 well, anything else is the host's reason.</summary>
    public static int SupportCode => isSupported;

    public override void Created()
    {
        if (Utils.IsAndroid())
            Owner.KeepAcrossScenes();
        else
            Destroy(this);
    }

    public override void FirstFrame()
    {
        if (Global.platform == Platform.Default)
            return;
        PaymentInit();
        SetupPayment();
    }

    /// <summary>Raises when there is no host.</summary>
    public static HostObject GetMainActivity() => HostActivity.Current;

    /// <summary>Has the store describe these products, once it is set up and unless it has done so last.</summary>
    public static void QueryProductInfo(string[] ids)
    {
        string wanted = string.Join(',', ids);
        if (wanted != pids)
            products = null;
        pids = wanted;
        if (products != null || !Utils.IsAndroid())
            return;

        if (IsSupported)
            Query(wanted);
        else
            RoutineProxy.StartWithoutStop(WaitForSetup(wanted));
    }

    public static void FinishTransaction(string token) => Announce("consume", token);

    public static void BluePayInit()
    {
        if (isBluePayInited || !Utils.IsAndroid())
            return;
        isBluePayInited = true;
        HostActivity.Try(() => App.Host.CallStatic(BluePayPlugin, "init"));
    }

    public static bool CheckNecessaryPermisson() => !Utils.IsAndroid() || HostActivity.Ask("CheckNecessaryPermisson", false);

    /// <summary>Always leads to "OnGetPermissionsResult" in a later frame, since the start of the game waits for it.</summary>
    public static void RequestNecessaryPermisson()
    {
        if (!HostActivity.Tell("RequestNecessaryPermisson"))
            RoutineProxy.StartWithoutStop(AnswerPermissions(Utils.IsAndroid() ? Refused : Granted));
    }

    [HostMessage]
    public void OnSetupComplete(string result)
    {
        isSupported = int.Parse(result, CultureInfo.InvariantCulture);
        if (!IsSupported)
            Debug.LogError("[AndroidNative]Setup Failed.");
    }

    [HostMessage]
    public void OnProductInfoBack(string? param)
    {
        Note(param);
        if (HostText.Parse(param) is { } list)
            products = list;
        else
            Debug.LogError("[AndroidNative]The product list is not JSON.");
    }

    /// <summary>The text carries the purchase token and stays out of the log.</summary>
    [HostMessage]
    public void OnTransactionComplete(string? param) => Note("[AndroidNative]OnTransactionComplete");

    [HostMessage]
    public void OnMessage(string? message) => Note(message);

    [HostMessage]
    public void Log(string? message) => Note("[Android]" + message);

    [HostMessage]
    public void OnRegisterError(string? error) => Debug.LogError(HostText.Masked(error));

    [HostMessage]
    public void OnNotificationBtnResult(string? result) => Note(result);

    [HostMessage]
    public void OnGetPermissionsResult(string? result)
    {
        Note(result);
        EventCenter.Invoke(EventNames.OnGetPermissionsResult, string.IsNullOrEmpty(result) ? Refused : result);
    }

    private static void PaymentInit() => Announce("init", true);

    private static void SetupPayment() => Announce("setup");

    private static void Query(string ids) => HostActivity.Tell("loadProductList", ids);

    private static IEnumerator WaitForSetup(string ids)
    {
        while (isSupported == NotAnswered)
            yield return null;
        if (IsSupported)
            Query(ids);
    }

    private static IEnumerator AnswerPermissions(string result)
    {
        yield return null;
        EventCenter.Invoke(EventNames.OnGetPermissionsResult, result);
    }

    /// <summary>A call that leaves its name in the log, never its arguments.</summary>
    private static void Announce(string method, params object?[] arguments)
    {
        Note("[AndroidNative]" + method);
        HostActivity.Tell(method, arguments);
    }

    private static void Note(string? text)
    {
        if (Utils.IsAndroid())
            Debug.Log(HostText.Masked(text));
    }
}
