/*
 * Parses the settings text once into a JSON tree and tries out each known section, so that a wrong
 * value fails in the constructor and not at its first use. Read later deserializes from the same
 * tree. Known ties each top-level name to its type, and Options makes checking and reading follow
 * the same rules.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Engine.Platform;
using Protocol;

/// <summary>
/// The content of a settings file. It is checked as a whole, so that a slip shows at the start: what cannot be read is an
/// <see cref="IOException"/> that names the place, and what nobody asks for is a warning.
/// </summary>
internal sealed class SettingsDocument
{
    /// <summary>
    /// The web defaults match names regardless of case. IncludeFields is needed because
    /// GameSettings keeps its values in public fields.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        IncludeFields = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowDuplicateProperties = false,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>
    /// A section missing here is reported as unknown and skips the check at the start, though Read
    /// can still fetch it.
    /// </summary>
    private static readonly Dictionary<string, Type> Known = new(StringComparer.OrdinalIgnoreCase)
    {
        ["identifier"] = typeof(string),
        ["version"] = typeof(string),
        ["platform"] = typeof(PlatformKind),
        ["developmentBuild"] = typeof(bool),
        ["pauseWhenMinimized"] = typeof(bool),
        ["logging"] = typeof(bool),
        ["checkThreads"] = typeof(bool),
        ["build"] = typeof(GameSettings),
        ["web"] = typeof(WebSettings),
        ["services"] = typeof(ServiceSettings),
        ["stores"] = typeof(StoreSettings),
        ["keys"] = typeof(KeySettings),
        ["simulatedSdkTokens"] = typeof(Dictionary<string, string>),
        ["hosts"] = typeof(HostSettings),
        ["update"] = typeof(UpdateSettings),
        [ProtocolSettings.SectionName] = typeof(ProtocolSettings),
    };

    private readonly JsonObject _root;

    public SettingsDocument(string text)
    {
        try
        {
            // The text "null" gives an empty object, so everything falls back to defaults.
            _root = JsonSerializer.Deserialize<JsonObject>(text, Options) ?? [];
        }
        catch (JsonException slip)
        {
            throw new IOException($"settings.json, line {slip.LineNumber + 1}: {ReasonOf(slip)}", slip);
        }
        catch (ArgumentException repeated)
        {
            throw new IOException($"settings.json: {repeated.Message}", repeated);
        }

        WarnOfUnknown("", _root, Known.Keys);
        foreach ((string name, JsonNode? value) in _root)
        {
            if (value != null && Known.TryGetValue(name, out Type? type))
                Check(name, value, Options.GetTypeInfo(type));
        }
    }

    /// <summary>
    /// True also for a name whose value is null, for which Read gives the fallback.
    /// </summary>
    public bool Has(string name) => _root.ContainsKey(name);

    /// <summary>
    /// Deserializes anew at each call; SettingsFile keeps the section objects so that callers share
    /// one.
    /// </summary>
    public T Read<T>(string name, T fallback) => _root[name] is { } value ? value.Deserialize<T>(Options) ?? fallback : fallback;

    private static void Check(string name, JsonNode value, JsonTypeInfo type)
    {
        // Looks one level deep. A dictionary such as simulatedSdkTokens is not of kind Object, so
        // its keys are free.
        if (type.Kind == JsonTypeInfoKind.Object && value is JsonObject section)
            WarnOfUnknown($"{name}.", section, type.Properties.Select(property => property.Name));
        try
        {
            // The result is dropped; only the exception matters here.
            value.Deserialize(type);
        }
        catch (JsonException slip)
        {
            // For "build", the path "$.targetPlatform" becomes "build.targetPlatform".
            throw new IOException($"settings.json, \"{name}{slip.Path?.TrimStart('$')}\": {ReasonOf(slip)}", slip);
        }
    }

    private static void WarnOfUnknown(string place, JsonObject section, IEnumerable<string> known)
    {
        foreach (string name in section.Select(setting => setting.Key).Except(known, StringComparer.OrdinalIgnoreCase))
            Debug.LogWarning($"settings.json: there is no setting \"{place}{name}\".");
    }

    // The rest of the message is a place again, with lines counted from 0.
    private static string ReasonOf(JsonException slip) => slip.Message.Split(" Path: ")[0];
}
