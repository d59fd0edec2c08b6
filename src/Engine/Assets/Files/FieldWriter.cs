using System.Buffers;
using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>
/// Writes authored values into one file, leaving out those that a new object has anyway.
/// What cannot be saved raises <see cref="InvalidDataException"/>, with <see cref="Place"/> left where it was met.
/// </summary>
internal sealed class FieldWriter
{
    /// <summary>Names the class of a record where it is not the declared one.</summary>
    public const string TypeMember = "$type";

    // The reader takes 64 levels.
    private const int DeepestValue = 60;

    private readonly ArrayBufferWriter<byte> _bytes = new();
    private readonly Dictionary<Type, object> _defaults = [];
    private readonly string _bundle;
    private readonly HashSet<AssetAddress> _references;

    /// <param name="references">Gets the address of every asset that the file names.</param>
    public FieldWriter(string bundle, HashSet<AssetAddress> references)
    {
        _bundle = bundle;
        _references = references;
        Json = new Utf8JsonWriter(_bytes, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
    }

    public Utf8JsonWriter Json { get; }

    /// <summary>Answers the address to be written for an asset, where that is not its own.</summary>
    public Func<AssetAddress, AssetAddress>? Redirect { get; init; }

    public FilePlace Place { get; } = new();

    /// <summary>The objects and components of the file.</summary>
    public Dictionary<EngineObject, int> Ids { get; } = [];

    /// <summary>A JSON object with the members that the action writes.</summary>
    public byte[] Bytes(Action writeMembers)
    {
        Json.WriteStartObject();
        writeMembers();
        Json.WriteEndObject();
        Json.Flush();
        return _bytes.WrittenSpan.ToArray();
    }

    /// <summary>The same with the format number first.</summary>
    public byte[] File(Action writeMembers) => Bytes(() =>
    {
        Json.WriteNumber(JsonFile.FormatMember, JsonFile.Format);
        writeMembers();
    });

    public void WriteMember(string name, object value)
    {
        Json.WritePropertyName(name);
        Write(value, value.GetType());
    }

    /// <summary>The authored members of an object, as one member of that name.</summary>
    public void WriteFields(string name, object source)
    {
        Json.WriteStartObject(name);
        WriteFields(source);
        Json.WriteEndObject();
    }

    /// <summary>The authored members of an object, into the JSON object that is open.</summary>
    public void WriteFields(object source)
    {
        (source as ISavedObject)?.BeforeSave();
        object fresh = DefaultsOf(source.GetType());
        foreach (AuthoredMember member in AuthoredType.Of(source.GetType()).Members)
        {
            object? value = member.Get(source);
            if (!IsDefault(value, member.Get(fresh), member))
            {
                Place.Enter(member.Name);
                Json.WritePropertyName(member.Name);
                Write(value, member.Type.Type);
                Place.Leave();
            }
        }
    }

    private static bool IsDefault(object? value, object? fresh, AuthoredMember member) => member.Type.Kind switch
    {
        ValueKind.Signal when value is null => true,
        ValueKind.Signal => value is SignalBase { AuthoredCount: 0 } && fresh is SignalBase { AuthoredCount: 0 },
        ValueKind.List when value is IList { Count: 0 } => fresh is IList { Count: 0 },
        ValueKind.Record => value is null && fresh is null,
        _ => Equals(value, fresh),
    };

    private object DefaultsOf(Type type)
    {
        if (!_defaults.TryGetValue(type, out object? fresh))
        {
            _defaults[type] = fresh = type.IsSubclassOf(typeof(Component))
                ? new SceneObject("", isTemplate: true, hasRect: false).AddSilently(type)
                : AuthoredType.Of(type).Construct();
        }

        return fresh;
    }

    private void Write(object? value, Type declared)
    {
        if (Json.CurrentDepth > DeepestValue)
            throw new InvalidDataException("the value holds itself, or lies too deep");

        value = value is Transform transform ? Transform.Living(transform) : value;
        if (EngineObject.Missing(value))
        {
            Json.WriteNullValue();
            return;
        }

        var type = AuthoredType.Of(value.GetType());
        switch (type.Kind)
        {
            case ValueKind.Simple:
                SimpleValues.Write(Json, value);
                break;
            case ValueKind.Signal:
                WriteAll(((SignalBase)value).AuthoredListeners, listener => WriteListener((AuthoredListener)listener!));
                break;
            case ValueKind.List:
                WriteAll((IList)value, item => Write(item, type.Element!.Type));
                break;
            default:
                WriteObject(value, declared);
                break;
        }
    }

    private void WriteAll(IEnumerable items, Action<object?> write)
    {
        Json.WriteStartArray();
        foreach (object? item in items)
            write(item);

        Json.WriteEndArray();
    }

    private void WriteObject(object value, Type declared)
    {
        Json.WriteStartObject();
        if (value is EngineObject target)
        {
            WriteTarget(target);
        }
        else
        {
            if (value.GetType() != declared)
                Json.WriteString(TypeMember, value.GetType().FullName);

            WriteFields(value);
        }

        Json.WriteEndObject();
    }

    private void WriteTarget(EngineObject target)
    {
        if (Ids.TryGetValue(target, out int id))
        {
            Json.WriteNumber("ref", id);
            return;
        }

        AssetAddress address = AssetAddress.Of(target is Component component ? component.Owner : target)
            ?? throw new InvalidDataException($"{target} lies outside this template or scene, and is no asset");
        address = Redirect?.Invoke(address) ?? address;
        _references.Add(address);
        Json.WriteString("asset", address.AsSeenFrom(_bundle));
        Json.WriteString("kind", address.Kind);
    }

    private void WriteListener(AuthoredListener listener)
    {
        if (listener is not { Target: Component target, IsBound: true } || !Ids.ContainsKey(target))
            throw new InvalidDataException($"{listener.Method} is no public method of a component in this file");

        Json.WriteStartObject();
        WriteTarget(target);
        Json.WriteString("method", listener.Method);
        Json.WritePropertyName("args");
        WriteAll(listener.Arguments, argument => SimpleValues.Write(Json, argument!));
        Json.WriteEndObject();
    }
}
