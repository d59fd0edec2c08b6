using System.Text.Json.Nodes;

/// <summary>Takes the calls that a page in the web view makes into the game. Their content is the page's word, and unchecked.</summary>
public interface ILorvanWebViewMsgHandler
{
    void HandleFunctionCall(string functionName, JsonNode data);
}
