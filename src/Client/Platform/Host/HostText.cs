using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

/// <summary>Reads and quotes the texts that the host app sends, any of which may carry a token.</summary>
internal static partial class HostText
{
    private const string Mask = "***";

    [GeneratedRegex("token|password|pwd|(?<!i)phone|openid|cdkey", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretName { get; }

    /// <summary>Null when the text is no JSON. The parser's own message is dropped, because it may quote the text.</summary>
    public static JsonNode? Parse(string? text)
    {
        try
        {
            return JsonUtils.Parse(text ?? "");
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <exception cref="FormatException">The text is no JSON object.</exception>
    public static JsonObject ParseObject(string? text) =>
        Parse(text) as JsonObject ?? throw new FormatException("The host's message is not a JSON object.");

    /// <summary>The text as it may be logged: JSON without the values of secret keys, anything else up to the first secret name.</summary>
    public static string Masked(string? text)
    {
        if (text == null || SecretName.Match(text) is not { Success: true } name)
            return text ?? "";
        return Parse(text) is (JsonObject or JsonArray) and var json
            ? Hide(json)!.ToJsonString()
            : $"{text.AsSpan(0, name.Index + name.Length)} {Mask}";
    }

    private static JsonNode? Hide(JsonNode? json) => json switch
    {
        JsonObject members => new JsonObject(
            members.Select(each => KeyValuePair.Create(each.Key, SecretName.IsMatch(each.Key) ? Mask : Hide(each.Value)))),
        JsonArray items => new JsonArray([.. items.Select(Hide)]),
        JsonValue value when value.TryGetValue(out string? text) => Masked(text),
        _ => json?.DeepClone(),
    };
}
