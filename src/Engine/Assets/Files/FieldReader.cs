/*
 * Turns the JSON of one file into values on live objects. Fill walks the members of a JSON object,
 * ReadMember decides how to store each, and Read branches by kind into simple values, references,
 * lists, records and listeners, which come back to Read or Fill for what they hold. Members, list
 * items and listeners each run inside Try, so a fault costs only the innermost of them. References
 * by id are looked up in Objects, which must therefore hold the file's objects before any field
 * that refers to them is filled.
 */
using System.Collections;
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>Reads authored values from one file. A member that is wrong is logged with its place and keeps its default.</summary>
internal sealed class FieldReader(AssetFile file)
{
    /// <summary>
    /// Holds null as well for an asset that could not be had, so that it is neither looked for nor
    /// reported again.
    /// </summary>
    private readonly Dictionary<AssetAddress, EngineObject?> _assets = [];

    public FilePlace Place { get; } = new();

    /// <summary>The objects and components of the file by their ids; null for those that had to be skipped.</summary>
    public Dictionary<int, EngineObject?> Objects { get; } = [];

    /// <summary>
    /// Goes through the members in the JSON, not those of the type, so whatever the file leaves out
    /// keeps the value the target already has. If a name occurs twice, both are read in order and
    /// the later one stands.
    /// </summary>
    public void Fill(object target, JsonElement fields)
    {
        var type = AuthoredType.Of(target.GetType());
        foreach (JsonProperty field in fields.Members())
        {
            string name = field.Name;
            if (type.Member(name) is { } member)
            {
                Try(name, (target, member, field.Value), static (reader, at) => reader.ReadMember(at.target, at.member, at.Value));
            }
            else if (name is not (FieldWriter.TypeMember or JsonFile.FormatMember))
            {
                // The two names excepted above are no fields: ReadRecord and JsonFile.Parse deal
                // with them.
                Report($"the member \"{name}\" is unknown");
            }
        }

        // Runs after every member was tried, even if some failed, and for a nested record before
        // the outer object is finished.
        if (target is ISavedObject saved)
            Guarded.Run(saved.AfterLoad, target as EngineObject);
    }

    /// <summary>Reads one part of the file; when that fails, it is logged under that name and the reader goes on behind it.</summary>
    public void Try<T>(string? name, T state, Action<FieldReader, T> read)
    {
        // The depth is noted before entering, and the steps are dropped only after the fault was
        // reported. So the message still names the full place, such as "points > [2]: ", and the
        // next part starts from the old one.
        int depth = Place.Depth;
        if (name is not null)
            Place.Enter(name);

        try
        {
            read(this, state);
        }
        catch (Exception exception)
        {
            // A fault of the file needs only its message; anything else is logged with its stack
            // trace.
            Report(exception is InvalidDataException ? exception.Message : exception.ToString());
        }

        Place.ReturnTo(depth);
    }

    public void Report(string fault) => file.Report($"{Place}{fault}");

    /// <summary>Logs the members of an object that are none of the given ones.</summary>
    public void ReportUnknown(JsonElement json, params ReadOnlySpan<string> known)
    {
        foreach (JsonProperty member in json.Members())
        {
            if (!known.Contains(member.Name))
                Report($"the member \"{member.Name}\" is unknown");
        }
    }

    private void ReadMember(object target, AuthoredMember member, JsonElement json)
    {
        // An existing signal is refilled in place, so this needs no setter and the object keeps
        // the same instance.
        if (member.Type.Kind == ValueKind.Signal && member.Get(target) is SignalBase signal)
        {
            ReadListeners(json, signal);
        }
        else if (member.CanSet)
        {
            object? value = Read(json, member.Type);
            member.Set(target, member.IsEnginesOwn ? WithoutGaps(value, member, target) : value);
        }
    }

    /// <summary>
    /// The engine is prepared for missing objects and assets, but not for a gap in its lists of records or null in place of a default.
    /// Either would raise an exception in every frame, far from the file.
    /// </summary>
    private static object? WithoutGaps(object? value, AuthoredMember member, object target)
    {
        // Thrown before Set is called, so the member keeps its default and Try logs the reason.
        if (value is null && member.Type.Kind != ValueKind.Reference && member.Get(target) is not null)
            throw new InvalidDataException("expected a value, found null");

        if (value is not IList items || member.Type.Element!.Kind == ValueKind.Reference || !items.Contains(null))
            return value;

        // A list item that failed to read has left a null here too. The rest move up in order: a,
        // null, c becomes a list of two.
        object[] present = [.. items.OfType<object>()];
        IList closed = member.Type.ConstructList(present.Length);
        for (int i = 0; i < present.Length; i++)
            closed[i] = present[i];

        return closed;
    }

    /// <summary>
    /// Null passes for classes and nullable values only. For a plain int it goes on to
    /// SimpleValues, which refuses it as no whole number.
    /// </summary>
    private object? Read(JsonElement json, AuthoredType type)
    {
        Type? optional = Nullable.GetUnderlyingType(type.Type);
        if (json.ValueKind == JsonValueKind.Null && (!type.Type.IsValueType || optional is not null))
            return null;

        return type.Kind switch
        {
            ValueKind.Simple => SimpleValues.Read(json, optional ?? type.Type),
            ValueKind.Reference => ReadReference(json, type.Type),
            ValueKind.Signal => ReadListeners(json, (SignalBase)type.Construct()),
            ValueKind.List => ReadList(json, type),
            _ => ReadRecord(json, type),
        };
    }

    private IList ReadList(JsonElement json, AuthoredType type)
    {
        // Checked before the length is asked for, so that a value that is no list raises
        // InvalidDataException with a short message.
        JsonElement.ArrayEnumerator items = json.Items();
        IList list = type.ConstructList(json.GetArrayLength());
        int index = 0;
        foreach (JsonElement item in items)
        {
            // The list has its full length from the start, so a failed item leaves its slot as
            // constructed and the others keep their positions.
            Try($"[{index}]", (list, index, item, type), static (reader, at) => at.list[at.index] = reader.Read(at.item, at.type.Element!));
            index++;
        }

        return list;
    }

    /// <summary>
    /// The type named in the file wins over the declared one, which an abstract declared type
    /// depends on. Faults in the members are caught within Fill, so the record is still returned
    /// with the rest filled.
    /// </summary>
    private object ReadRecord(JsonElement json, AuthoredType declared)
    {
        AuthoredType type = json.Optional(FieldWriter.TypeMember) is { } name
            ? AuthoredType.Of(AssetStore.TypeNamed(name.Text(), declared.Type))
            : declared;
        if (type.Type.IsAbstract)
            throw new InvalidDataException($"\"{FieldWriter.TypeMember}\" is missing");

        object record = type.Construct();
        Fill(record, json);
        return record;
    }

    /// <summary>
    /// Takes either an asset address or an id within this file. Null means that the target was
    /// skipped or could not be loaded, and is passed on without a further fault.
    /// </summary>
    private EngineObject? ReadReference(JsonElement json, Type type)
    {
        EngineObject? target;
        if (json.AsAddress(file.Address.Bundle) is { } address)
        {
            target = LoadAsset(address);
            // Where a component is wanted, the template's own component of that type is taken. If
            // it has none, the template itself stays the target and fails the type check below,
            // which then names it in the message.
            target = target is SceneObject template && type.IsSubclassOf(typeof(Component)) ? template.Get(type) ?? target : target;
        }
        else if (json.Member("ref").Whole() is var id && !Objects.TryGetValue(id, out target))
        {
            throw new InvalidDataException($"nothing has the id {id}");
        }

        return target is null || type.IsInstanceOfType(target) ? target : throw new InvalidDataException($"{target} is no {type.Name}");
    }

    /// <summary>An asset that is missing or wrong is logged once, however often the file names it.</summary>
    private EngineObject? LoadAsset(AssetAddress address)
    {
        if (!_assets.TryGetValue(address, out EngineObject? asset))
        {
            AssetFile? other = file.Resolve(address);
            if (other is null)
                Report($"the {address.Kind} {address} is in no loaded bundle");

            _assets[address] = asset = other?.Load();
        }

        return asset;
    }

    /// <summary>
    /// Empties the authored listeners first, so the file's list replaces them instead of adding to
    /// them. A faulty listener is left out and the others stay; having no step of its own, it is
    /// reported under the signal's member.
    /// </summary>
    private SignalBase ReadListeners(JsonElement json, SignalBase signal)
    {
        signal.SetAuthored([]);
        foreach (JsonElement item in json.Items())
            Try(null, (item, signal), static (reader, at) => reader.Bind(at.signal, at.item));

        return signal;
    }

    private void Bind(SignalBase signal, JsonElement json)
    {
        // A missing target drops the listener quietly.
        if (ReadReference(json, typeof(Component)) is not { } target)
            return;

        // Arguments are texts or true and false; a number fails in Flag. Without "args" the method
        // is bound with none.
        object[] arguments = json.Optional("args") is { } constants
            ? [.. constants.Items().Select(item => item.ValueKind == JsonValueKind.String ? item.Text() : (object)item.Flag())]
            : [];
        string method = json.Member("method").Text();
        var listener = new AuthoredListener(target, method, arguments);
        signal.AddAuthored(listener.IsBound ? listener : throw new InvalidDataException($"{target} has no public method {method}"));
    }
}
