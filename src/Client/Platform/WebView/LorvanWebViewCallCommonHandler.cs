using System.Text.Json.Nodes;

/// <summary>Passes the data of every call of a page to one callback.</summary>
public sealed class LorvanWebViewCallCommonHandler : ILorvanWebViewMsgHandler
{
    private Action<JsonNode>? _callback;

    public void SetActionCallBack(Action<JsonNode>? callback) => _callback = callback;

    public void HandleFunctionCall(string functionName, JsonNode data)
    {
        Debug.Log("LorvanWebVewCallCommonHandler.HandleFunctionCall......currentCallBack:" + _callback);
        _callback?.Invoke(data);
    }
}
