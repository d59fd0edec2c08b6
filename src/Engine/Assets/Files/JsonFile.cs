/*
 * Checks the form of JSON files and gives the readers typed access to their elements. Parse yields
 * the root of a file once its format number is accepted; from there the extension methods fetch
 * members and items and convert them. Each first checks the kind of the element, since JsonElement
 * itself raises InvalidOperationException for a wrong one, which would look like an error of the
 * program. ReferencesIn stands apart: it finds the assets that a file names without building
 * anything.
 */
using System.Text.Json;

namespace Engine.Assets;

/// <summary>The rules that all JSON files share. What breaks them raises <see cref="InvalidDataException"/>.</summary>
internal static class JsonFile
{
    /// <summary>
    /// Parse accepts this number alone, and FieldWriter.File writes it, so changing it makes files
    /// with the old number unreadable.
    /// </summary>
    public const int Format = 1;
    public const string FormatMember = "format";

    /// <summary>
    /// Serves where an optional object is absent: reading it changes no member, so all defaults
    /// stay.
    /// </summary>
    public static readonly JsonElement EmptyObject = JsonElement.Parse("{}");

    public static JsonElement Parse(ReadOnlySpan<byte> bytes)
    {
        JsonElement file;
        try
        {
            file = JsonElement.Parse(TextFile.WithoutByteOrderMark(bytes));
        }
        catch (JsonException fault)
        {
            // The exception counts lines and bytes from zero, the message from one.
            throw new InvalidDataException($"line {fault.LineNumber + 1}, byte {fault.BytePositionInLine + 1}: this is no JSON");
        }

        // Also refuses a root that is no object, since Member expects one.
        int format = file.Member(FormatMember).Whole();
        return format == Format ? file : throw new InvalidDataException($"format {format} is unknown");
    }

    /// <summary>Whether a file is to blame for the exception, and not the program.</summary>
    public static bool IsFault(Exception exception) => exception is InvalidDataException or IOException or UnauthorizedAccessException;

    /// <summary>
    /// Null means that the member is absent. One that is there with the value null comes back as an
    /// element of kind Null. Of several with the same name, the last is found.
    /// </summary>
    public static JsonElement? Optional(this JsonElement json, string name) =>
        json.Expect(JsonValueKind.Object, "an object").TryGetProperty(name, out JsonElement member) ? member : null;

    public static JsonElement Member(this JsonElement json, string name) =>
        json.Optional(name) ?? throw new InvalidDataException($"\"{name}\" is missing");

    public static JsonElement.ObjectEnumerator Members(this JsonElement json) =>
        json.Expect(JsonValueKind.Object, "an object").EnumerateObject();

    public static JsonElement.ArrayEnumerator Items(this JsonElement json) => json.Expect(JsonValueKind.Array, "a list").EnumerateArray();

    public static string Text(this JsonElement json)
    {
        try
        {
            return json.Expect(JsonValueKind.String, "a text").GetString()!;
        }
        catch (InvalidOperationException)
        {
            throw new InvalidDataException("a text holds a broken character");
        }
    }

    public static bool Flag(this JsonElement json) =>
        json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : throw json.IsNot("true or false");

    /// <summary>
    /// Takes 1 but not 1.0 or 1e2, and nothing beyond the range of an int.
    /// </summary>
    public static int Whole(this JsonElement json) =>
        json.ValueKind == JsonValueKind.Number && json.TryGetInt32(out int value) ? value : throw json.IsNot("a whole number");

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in a throw
    /// expression. A quote of 50 characters is cut to 40 and an ellipsis, and line breaks become
    /// spaces, which keeps the message on one line.
    /// </summary>
    public static InvalidDataException IsNot(this JsonElement json, string expected)
    {
        const int LongestQuote = 40;
        string found = json.GetRawText().ReplaceLineEndings(" ");
        string quote = found.Length > LongestQuote ? found[..LongestQuote] + "…" : found;
        return new InvalidDataException($"expected {expected}, found {quote}");
    }

    /// <summary>The address in <c>{"asset": …, "kind": …}</c>; null for any other value.</summary>
    public static AssetAddress? AsAddress(this JsonElement json, string ownBundle) =>
        json.ValueKind == JsonValueKind.Object
        && json.TryGetProperty("asset"u8, out JsonElement asset) && asset.ValueKind == JsonValueKind.String
        && json.TryGetProperty("kind"u8, out JsonElement kind) && kind.ValueKind == JsonValueKind.String
            ? AssetAddress.Parse(asset.GetString()!, kind.GetString()!, ownBundle)
            : null;

    /// <summary>
    /// Recognises addresses with AsAddress, the same test that FieldReader uses, at any depth. An
    /// asset named several times is in the set once.
    /// </summary>
    public static HashSet<AssetAddress> ReferencesIn(JsonElement json, string ownBundle)
    {
        HashSet<AssetAddress> found = [];
        Collect(json);
        return found;

        void Collect(JsonElement value)
        {
            // Must come before the test for objects, as an address is an object too.
            if (value.AsAddress(ownBundle) is { } address)
            {
                found.Add(address);
            }
            else if (value.ValueKind == JsonValueKind.Object)
            {
                foreach (JsonProperty member in value.EnumerateObject())
                    Collect(member.Value);
            }
            else if (value.ValueKind == JsonValueKind.Array)
            {
                foreach (JsonElement item in value.EnumerateArray())
                    Collect(item);
            }
        }
    }

    /// <summary>
    /// Hands the element back so that the call can be chained.
    /// </summary>
    private static JsonElement Expect(this JsonElement json, JsonValueKind kind, string expected) =>
        json.ValueKind == kind ? json : throw json.IsNot(expected);
}
