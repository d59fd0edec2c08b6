using Engine.Platform;
using Engine.Scene;

/// <summary>Opens pages in the host app's own web view, whose calls come back to the handler of the page opened last.</summary>
public sealed class LorvanWebView
{
    public const string SCENEOBJECT_NAME = "_LorvanWebViewActivity_";

    private const string HelperClass = "com.orvalis.base.webview.LorvanWebViewEngineHelper";

    private static LorvanWebViewMsgReceiveStub? _sLorvanWebViewMsgReceiveStub;

    public static void Initialize()
    {
        if (_sLorvanWebViewMsgReceiveStub == null)
            _sLorvanWebViewMsgReceiveStub = SceneObject.CreateKept<LorvanWebViewMsgReceiveStub>(SCENEOBJECT_NAME);
    }

    /// <summary>Takes http and https addresses only. Without a host app the page opens in the browser, and cannot call back.</summary>
    public static void OpenWebView(string url, ILorvanWebViewMsgHandler? handler)
    {
        if (!Address.TryWeb(url, out _))
        {
            Debug.LogWarning("A web view was not opened: only http and https are allowed.");
            return;
        }

        Initialize();
        _sLorvanWebViewMsgReceiveStub!.AddWebViewMsgHandler(handler);
        if (Utils.IsAndroid())
            HostActivity.Try(() => App.Host.CallStatic(App.Host.New(HelperClass).ClassName, "openWebView", url));
        else
            Utils.OpenUrl(url);
    }

    /// <summary>A developer's aid: opens the maker's survey.</summary>
    public void TestOpenUrl() => OpenWebView(ServiceSettings.Current.SurveyUrl, new LorvanWebViewCallCommonHandler());
}
