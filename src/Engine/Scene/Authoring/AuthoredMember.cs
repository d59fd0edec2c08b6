/*
 * Puts a field and a property behind one face, so that callers need not know which they hold.
 * AuthoredType hands each declared member to From, which builds a candidate and keeps it only if
 * its kind of value can be carried over. The value is then reached by reflection through Get and
 * Set, or by the code that EmitGet and EmitSet write into the method TreeCopier compiles.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Engine.Scene;

/// <summary>A field or property that is copied and saved.</summary>
internal sealed class AuthoredMember
{
    /// <summary>
    /// Just one of these two is set; the null one tells which way to go.
    /// </summary>
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? _property;

    private AuthoredMember(MemberInfo member, Type type, bool canSet)
    {
        _field = member as FieldInfo;
        _property = member as PropertyInfo;
        Type = AuthoredType.Of(type);
        CanSet = canSet;
        IsEnginesOwn = member.Module == typeof(Component).Module;
        // The attribute's name wins. Otherwise "_speed" becomes "Speed" in the engine's own module
        // and stays "_speed" elsewhere.
        Name = member.GetCustomAttribute<AuthoredAttribute>()?.Name
            ?? (IsEnginesOwn && member.Name is ['_', var first, .. var rest] ? char.ToUpperInvariant(first) + rest : member.Name);
    }

    /// <summary>The name in files.</summary>
    public string Name { get; }

    public AuthoredType Type { get; }

    public bool IsEnginesOwn { get; }

    /// <summary>False only for a signal, which gets its listeners in place.</summary>
    public bool CanSet { get; }

    /// <summary>Null for a member that is run-time state.</summary>
    public static AuthoredMember? From(MemberInfo member)
    {
        AuthoredMember? candidate = member switch
        {
            FieldInfo field when (field.IsPublic || IsMarked(field)) && !field.IsDefined(typeof(NotAuthoredAttribute)) =>
                new(field, field.FieldType, !field.IsInitOnly),
            PropertyInfo { CanRead: true } property when IsMarked(property) || IsStructData(property) =>
                new(property, property.PropertyType, property.CanWrite),
            _ => null,
        };
        // A read-only signal field passes, but a read-only list does not, since a new list could
        // not be assigned.
        return candidate is { Type.Kind: ValueKind.Signal } or { CanSet: true, Type.Kind: not ValueKind.None } ? candidate : null;
    }

    public object? Get(object owner) => _field is null ? _property!.GetValue(owner) : _field.GetValue(owner);

    public void Set(object owner, object? value)
    {
        _field?.SetValue(owner, value);
        // The flag lets a setter's exception arrive as itself, not wrapped by reflection.
        _property?.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    public void EmitGet(ILGenerator code) => Emit(code, OpCodes.Ldfld, _property?.GetMethod);

    public void EmitSet(ILGenerator code) => Emit(code, OpCodes.Stfld, _property?.SetMethod);

    /// <summary>
    /// An unmarked override is not listed again; the base class's entry reaches it by the virtual
    /// call.
    /// </summary>
    private static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(AuthoredAttribute), inherit: false);

    /// <summary>A record struct keeps its data in automatic properties.</summary>
    private static bool IsStructData(PropertyInfo property) =>
        property is { DeclaringType.IsValueType: true, GetMethod.IsPublic: true }
        && property.DeclaringType.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) is not null;

    private void Emit(ILGenerator code, OpCode onField, MethodInfo? accessor)
    {
        if (_field is not null)
        {
            code.Emit(onField, _field);
        }
        else
        {
            // A struct's accessor takes the address of the struct and cannot be virtual; a class's
            // may be overridden.
            code.Emit(accessor!.DeclaringType!.IsValueType ? OpCodes.Call : OpCodes.Callvirt, accessor);
        }
    }
}
