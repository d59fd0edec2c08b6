/*
 * Answers bridge calls from rules parsed out of a JSON text when the host is constructed. Static
 * calls are turned into calls on one shared object per class, field reads into calls without
 * arguments, so that all of them end in Run. Run finds the rule, stores what it keeps, carries out
 * its side effects and returns the answer, with Fill replacing the "$" texts on the way. What a
 * rule keeps lives on the target object and is seen by later calls on the same one.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Engine.Scene;
using Engine.Time;

namespace Engine.Platform;

/// <summary>
/// Plays the app that hosts the game on a phone, inside the process. A JSON text gives a <see cref="HostRule"/> for each member of
/// each class; a member without one raises, as a real host's would. Main thread only.
/// </summary>
public sealed class SimulatedHost(string json) : IHostBridge
{
    private const string Constructor = "new";
    private const string Clipboard = "clipboard";

    /// <summary>
    /// Disallowing unmapped members makes a misspelt rule property raise while the host is
    /// constructed, instead of being ignored.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private readonly Dictionary<string, Instance> _shared = [];

    /// <summary>Raised before each call is answered. A listener that throws makes the call fail.</summary>
    public event Action<HostCall>? Called;

    /// <summary>By class, then by member; "new" is the constructor.</summary>
    public Dictionary<string, Dictionary<string, HostRule>> Rules { get; } =
        JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, HostRule>>>(json, Options) ?? [];

    public T? GetStatic<T>(string className, string field) => CallStatic<T>(className, field);

    public T? GetField<T>(HostObject target, string field) => Call<T>(target, field);

    public void CallStatic(string className, string method, params object?[] arguments) => Run(Shared(className), method, arguments);

    public T? CallStatic<T>(string className, string method, params object?[] arguments) => Call<T>(Shared(className), method, arguments);

    public void Call(HostObject target, string method, params object?[] arguments) => Run(Own(target), method, arguments);

    /// <summary>
    /// A null answer becomes the default of T, so a kept name not yet set reads as 0 or false. When
    /// T is HostObject the answer is taken as a class name and gives that class's shared object,
    /// the same one each time.
    /// </summary>
    public T? Call<T>(HostObject target, string method, params object?[] arguments) => Run(Own(target), method, arguments) switch
    {
        null => default,
        var className when typeof(T) == typeof(HostObject) => (T)(object)Shared(className.ToString()),
        var answer => answer.Deserialize<T>(),
    };

    public HostObject New(string className, params object?[] arguments)
    {
        // The new object is not entered among the shared ones, so what it keeps stays apart from
        // the statics and from its siblings. The class needs a rule for "new", or Run raises.
        var made = new Instance(className);
        Run(made, Constructor, arguments);
        return made;
    }

    /// <summary>
    /// A host object that this class did not make has nowhere to keep values, so the shared object
    /// of its class stands in.
    /// </summary>
    private Instance Own(HostObject target) => target as Instance ?? Shared(target.ClassName);

    /// <summary>The one object of a class that the host itself hands out; it also holds what static members keep.</summary>
    private Instance Shared(string className) =>
        _shared.TryGetValue(className, out Instance? known) ? known : _shared[className] = new Instance(className);

    private JsonNode? Run(Instance target, string member, object?[] arguments)
    {
        // Listeners run before the rule is looked up, so they also see calls that then raise for
        // want of one.
        Called?.Invoke(new HostCall(target.ClassName, member, arguments));
        HostRule rule = Rules.GetValueOrDefault(target.ClassName)?.GetValueOrDefault(member)
            ?? throw new MissingMemberException(target.ClassName, member);

        // Kept values are stored first and in order, so later entries, the side effects and the
        // answer already see them. With Keep {"level": "$0"} and Answer "$level", a call with 7
        // answers 7.
        foreach ((string name, JsonNode? value) in rule.Keep)
        {
            if (name == Clipboard)
                App.Clipboard = TextOf(value);
            else
                target.Kept[name] = Fill(value, target, arguments);
        }

        // The effects are not undone: if one raises, what was kept or done before it stays. Save
        // needs a byte array among the arguments, else First raises.
        if (rule.Open != null)
            App.OpenUrl(TextOf(rule.Open));
        if (rule.Save != null)
            AtomicFile.Write(App.Inside(App.PersistentPath, rule.Save), arguments.OfType<byte[]>().First());
        if (rule.Send != null)
            HostMessages.Deliver(TextOf(rule.To), rule.Send, TextOf(rule.Text));
        return Fill(rule.Answer, target, arguments);

        string TextOf(JsonNode? value) => Fill(value, target, arguments)?.ToString() ?? "";
    }

    /// <summary>
    /// Builds a fresh node each time, because a JSON node can have only one parent and the rule
    /// must serve again. Objects are filled member by member, but arrays are copied as they are,
    /// "$" texts included. An index beyond the arguments raises.
    /// </summary>
    private static JsonNode? Fill(JsonNode? value, Instance target, object?[] arguments) => value switch
    {
        JsonObject members => new JsonObject(members.Select(each => KeyValuePair.Create(each.Key, Fill(each.Value, target, arguments)))),
        JsonValue when value.ToString() is ['$', .. var name] => name switch
        {
            _ when int.TryParse(name, out int index) => JsonSerializer.SerializeToNode(arguments[index]),
            Clipboard => App.Clipboard,
            "uptimeMillis" => GameClock.Milliseconds,
            "uptimeNanos" => (long)(GameClock.RealNowAsDouble * 1e9),
            "unixMillis" => new DateTimeOffset(GameClock.UtcNow).ToUnixTimeMilliseconds(),
            _ => target.Kept[name]?.DeepClone(),
        },
        _ => value?.DeepClone(),
    };

    private sealed class Instance(string className) : HostObject(className)
    {
        public JsonObject Kept { get; } = [];
    }
}
