/*
 * Takes the web view's messages as text, parses a page's call and passes it to one handler at a
 * time. The opener sets that handler before the page loads, and the page's closing clears it.
 */
using System.Text.Json.Nodes;
using Engine.Assets;
using Engine.Scene;

/// <summary>Receives the messages of the host's web view, and hands the page's calls to the current handler.</summary>
[BuiltInOnly]
public sealed class LorvanWebViewMsgReceiveStub : Component
{
    /// <summary>
    /// Null before the first page and after a close; calls that arrive then are dropped without an
    /// error.
    /// </summary>
    private ILorvanWebViewMsgHandler? _currentHandler;

    /// <summary>Replaces the handler before it.</summary>
    public void AddWebViewMsgHandler(ILorvanWebViewMsgHandler? handler) => _currentHandler = handler;

    public void ClearWebViewMsgHandler() => _currentHandler = null;

    [HostMessage]
    public void HandleFunc(string param)
    {
        Debug.Log("__handleFunc" + HostText.Masked(param));
        JsonObject call = HostText.ParseObject(param);
        // A missing or empty name is refused. Otherwise the handler gets the whole object, the
        // name field included.
        if (JsonUtils.GetString(call, "__func_name__") is { Length: > 0 } function)
            _currentHandler?.HandleFunctionCall(function, call);
        else
            Debug.LogError("invalid webview call, must have `__func_name__` field:" + HostText.Masked(param));
    }

    [HostMessage]
    public void __onDestroy(string param) => ClearWebViewMsgHandler();

    [HostMessage]
    public void __onResume(string param)
    {
    }

    [HostMessage]
    public void __onPause(string param)
    {
    }

    [HostMessage]
    public void __onKeyDown(string param)
    {
    }

    [HostMessage]
    public void __onActivityResult(string param)
    {
    }
}
