using System.Reflection;
using System.Runtime.CompilerServices;

namespace Protocol;

/// <summary>
/// A message class seen from outside: found by its name, with its members by theirs. It serves the classes of script modules
/// as well as the generated ones, and is safe on any thread.
/// </summary>
public sealed class MessageType
{
    // Weak, so that it keeps no script module from being unloaded.
    private static readonly ConditionalWeakTable<Type, MessageType> Known = [];

    private MessageMember[]? _members;
    private Dictionary<string, MessageMember>? _membersByName;

    private MessageType(Type type) => Type = type;

    /// <summary>Every generated class. This loads them all, so it is for tools and tests.</summary>
    public static IEnumerable<MessageType> All => typeof(MessageType).Assembly.GetExportedTypes().Where(IsMessageClass).Select(Of);

    public Type Type { get; }

    /// <summary>First the lists and maps, then the single fields, each in the order of their declaration.</summary>
    public IReadOnlyList<MessageMember> Members => _members ??= ListMembers();

    public static MessageType Of(Type type) => Known.GetValue(type, static type => new MessageType(type));

    /// <summary>The generated class of that full name, such as "Pbdef.ITEM_CONF_ARR", or null.</summary>
    public static MessageType? Find(string fullName)
    {
        // Anything else would be read as the syntax for generic, array or foreign types.
        bool isPlainName = fullName.Length > 0 && fullName.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '.' or '+');
        return isPlainName && typeof(MessageType).Assembly.GetType(fullName) is { } type && IsMessageClass(type) ? Of(type) : null;
    }

    /// <summary>A new, empty message.</summary>
    public IMessage Create() => (IMessage)Activator.CreateInstance(Type)!;

    /// <summary>The member of exactly that name, or null.</summary>
    public MessageMember? FindMember(string name) =>
        (_membersByName ??= Members.ToDictionary(member => member.Name)).GetValueOrDefault(name);

    private static bool IsMessageClass(Type type) => type.IsClass && type.IsAssignableTo(typeof(IMessage));

    private MessageMember[] ListMembers()
    {
        const BindingFlags Visible = BindingFlags.Public | BindingFlags.Instance;
        IEnumerable<MessageMember> accessors = Type.GetProperties(Visible)
            .Where(property => property.CanRead && property.GetIndexParameters().Length == 0)
            .OrderBy(property => property.MetadataToken)
            .Select(property => new MessageMember(property, property.PropertyType));
        IEnumerable<MessageMember> fields = Type.GetFields(Visible)
            .OrderBy(field => field.MetadataToken)
            .Select(field => new MessageMember(field, field.FieldType));
        return [.. accessors, .. fields];
    }
}
