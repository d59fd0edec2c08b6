using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine.Scene;

/// <summary>What copying and the files need to know about a type, found out once.</summary>
internal sealed class AuthoredType
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    // Weak, so that knowing a type does not keep its script module loaded.
    private static readonly ConditionalWeakTable<Type, AuthoredType> Known = [];

    private static readonly HashSet<Type> SimpleTypes =
    [
        typeof(string), typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Rect), typeof(Int2), typeof(Cell),
        typeof(Color), typeof(Color32), typeof(LayerMask), typeof(Curve), typeof(Gradient),
    ];

    private AuthoredType(Type type)
    {
        Type = type;
        Type? element = type.IsSZArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0]
            : null;
        Element = element is null ? null : Of(element);
        Kind = Element is null ? KindOf(type) : Element.Kind == ValueKind.None ? ValueKind.None : ValueKind.List;
    }

    public Type Type { get; }

    public ValueKind Kind { get; }

    /// <summary>Of an array or a list.</summary>
    public AuthoredType? Element { get; }

    /// <summary>Those of base classes first; within a class the fields, then the properties, as they are declared.</summary>
    public AuthoredMember[] Members => field ??= [.. MembersOf(Type)];

    /// <summary>Copies all members from the first object to the second, as fast as code written by hand.</summary>
    public MemberCopier CopyMembers => field ??= TreeCopier.Compile(this);

    private Dictionary<string, AuthoredMember> MembersByName =>
        field ??= Members.Reverse().DistinctBy(member => member.Name).ToDictionary(member => member.Name);

    private Func<object> Constructor => field ??= Type.GetConstructor(Instance, []) is { } constructor
        ? ConstructorInvoker.Create(constructor).Invoke
        : () => RuntimeHelpers.GetUninitializedObject(Type);

    public static AuthoredType Of(Type type) => Known.GetValue(type, static unknown => new AuthoredType(unknown));

    public AuthoredMember? Member(string name) => MembersByName.GetValueOrDefault(name);

    /// <summary>A record, signal or data asset with its defaults.</summary>
    public object Construct() => Constructor();

    /// <summary>An array of that length, or a list with as many empty places.</summary>
    public IList ConstructList(int length)
    {
        if (Type.IsArray)
            return Array.CreateInstanceFromArrayType(Type, length);

        var list = (IList)Construct();
        object? empty = length > 0 && Element!.Type.IsValueType ? Activator.CreateInstance(Element.Type) : null;
        for (int i = 0; i < length; i++)
            list.Add(empty);

        return list;
    }

    private static ValueKind KindOf(Type type) => type switch
    {
        _ when IsSimple(Nullable.GetUnderlyingType(type) ?? type) => ValueKind.Simple,
        _ when type.IsAssignableTo(typeof(EngineObject)) => ValueKind.Reference,
        _ when type.IsSubclassOf(typeof(SignalBase)) => ValueKind.Signal,
        _ when type.IsDefined(typeof(AuthoredAttribute), inherit: true) => ValueKind.Record,
        _ => ValueKind.None,
    };

    private static bool IsSimple(Type type) =>
        Type.GetTypeCode(type) is >= TypeCode.Boolean and <= TypeCode.Double || SimpleTypes.Contains(type);

    private static IEnumerable<AuthoredMember> MembersOf(Type? type) => type is null
        ? []
        : MembersOf(type.BaseType).Concat(type.GetMembers(Instance | BindingFlags.DeclaredOnly)
            .Where(member => member is FieldInfo or PropertyInfo)
            .OrderBy(member => member.MetadataToken)
            .Select(AuthoredMember.From)
            .OfType<AuthoredMember>());
}
