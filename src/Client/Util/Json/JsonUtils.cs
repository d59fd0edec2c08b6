using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

/// <summary>
/// Tolerant reading of JSON trees, the same in every culture: numbers and flags may come as text, and what cannot be read
/// is logged and gives zero, a number with group separators ("1,234") included. A default stands in for a missing key only, not for a
/// null value.
/// </summary>
public static partial class JsonUtils
{
    private const string EmptyMessage = "Parse long fail. Json is empty.";

    /// <summary>Half a surrogate pair, as a text cut inside an emoji has it, becomes the replacement character.</summary>
    /// <exception cref="JsonException">The text is no JSON, or an object repeats a key.</exception>
    public static JsonNode? Parse(string text) => JsonNode.Parse(WholeCharacters(text), null, new() { AllowDuplicateProperties = false });

    public static string ToString(JsonNode? json) => json?.GetValueKind() switch
    {
        null => "",
        JsonValueKind.String => json.ToString(),
        JsonValueKind.True => bool.TrueString,
        JsonValueKind.False => bool.FalseString,
        JsonValueKind.Number => NumberText(json.ToJsonString()),
        _ => json.ToJsonString(),
    };

    public static int ToInt(JsonNode? json)
    {
        string text = ToString(json);
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int value) && json != null)
            Debug.LogError(text == "" ? EmptyMessage : "Parse int fail.:" + text);
        return value;
    }

    /// <summary>A fraction is cut off.</summary>
    public static long ToLong(JsonNode? json)
    {
        string text = ToString(json);
        if (long.TryParse(text, CultureInfo.InvariantCulture, out long value))
            return value;
        if (!TryParseReal(text, out double real) && json != null)
            Debug.LogError(text == "" ? EmptyMessage : "Parse long fail.: " + text);
        return (long)real;
    }

    public static double ToDouble(JsonNode? json)
    {
        string text = ToString(json);
        if (TryParseReal(text, out double value) || json == null)
            return value;

        if (text == "")
            Debug.LogError(EmptyMessage);
        Debug.LogError("Double parse fail.: " + text);
        return 0;
    }

    public static float ToFloat(JsonNode? json) => (float)ToDouble(json);

    public static bool ToBool(JsonNode? json) => ToString(json).Equals(bool.TrueString, StringComparison.OrdinalIgnoreCase);

    public static JsonNode?[] ToArray(JsonNode? json)
    {
        if (json is JsonArray array)
            return [.. array];
        if (json != null)
            Debug.LogWarning("This json is not a array.");
        return [];
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetString(JsonNode? json, string key, string? defaultValue = "") => Get(json, key, ToString, defaultValue);

    public static int GetInt(JsonNode? json, string key, int defaultValue = 0) => Get(json, key, ToInt, defaultValue);

    public static long GetLong(JsonNode? json, string key, long defaultValue = 0) => Get(json, key, ToLong, defaultValue);

    public static bool GetBool(JsonNode? json, string key, bool defaultvalue = false) => Get(json, key, ToBool, defaultvalue);

    public static double GetDouble(JsonNode? json, string key, double defaultValue = 0) => Get(json, key, ToDouble, defaultValue);

    public static float GetFloat(JsonNode? json, string key, float defaultValue = 0) => Get(json, key, ToFloat, defaultValue);

    public static JsonNode?[] GetArray(JsonNode? json, string key) => ToArray(GetJson(json, key));

    public static JsonNode? GetJson(JsonNode? json, string key) => (json as JsonObject)?[key];

    /// <summary>Like <see cref="Parse"/>, but of a repeated key the last value counts.</summary>
    internal static JsonNode? ParseWithRepeatedKeys(string text)
    {
        return NodeOf(JsonElement.Parse(WholeCharacters(text)));

        static JsonNode? NodeOf(JsonElement element) => element.ValueKind switch
        {
            JsonValueKind.Array => new JsonArray([.. element.EnumerateArray().Select(NodeOf)]),
            JsonValueKind.Object => new JsonObject(element.EnumerateObject()
                .GroupBy(member => member.Name, (name, members) => KeyValuePair.Create(name, NodeOf(members.Last().Value)))),
            _ => JsonValue.Create(element),
        };
    }

    // The platform's parser accepts an escaped half and raises when it is read. The encoder replaces those that are not escaped.
    private static byte[] WholeCharacters(string json) =>
        Encoding.UTF8.GetBytes(Escapes().Replace(json, escape => escape.Groups["half"].Success ? "\uFFFD" : escape.Value));

    [GeneratedRegex(@"\\\\|\\ud[89ab][0-9a-f]{2}\\ud[c-f][0-9a-f]{2}|(?<half>\\ud[89a-f][0-9a-f]{2})", RegexOptions.IgnoreCase)]
    private static partial Regex Escapes();

    private static T Get<T>(JsonNode? json, string key, Func<JsonNode?, T> convert, T defaultValue) =>
        json is JsonObject members && members.TryGetPropertyValue(key, out JsonNode? value) ? convert(value) : defaultValue;

    // Whole numbers keep all their digits; 3.0 and 3e0 become 3.
    private static string NumberText(string written) =>
        written.AsSpan().ContainsAny('.', 'e', 'E') && TryParseReal(written, out double real)
            ? real.ToString(CultureInfo.InvariantCulture)
            : written;

    private static bool TryParseReal(string text, out double value) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);
}
