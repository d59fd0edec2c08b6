using System.Reflection;
using System.Reflection.Emit;

namespace Protocol;

/// <summary>A single field, a list or a map of a message class. Lists read as <c>IList</c>, maps as <c>IDictionary</c>.</summary>
public sealed class MessageMember
{
    private readonly MemberInfo _member;
    private Delegate? _getter;

    internal MessageMember(MemberInfo member, Type type)
    {
        _member = member;
        Type = type;
    }

    public string Name => _member.Name;

    public Type Type { get; }

    /// <summary>False for lists and maps, which are changed in place and never replaced.</summary>
    public bool IsSingle => _member is FieldInfo;

    public object? GetValue(object message) =>
        _member is FieldInfo field ? field.GetValue(message) : ((PropertyInfo)_member).GetValue(message);

    public void SetValue(object message, object? value)
    {
        if (_member is not FieldInfo field)
            throw new InvalidOperationException($"{_member.DeclaringType}.{Name} is not a single field.");
        field.SetValue(message, value);
    }

    /// <summary>Reads the member without boxing, for walking many rows. Null unless it is exactly a <typeparamref name="T"/>.</summary>
    public Func<object, T>? Getter<T>() => Type == typeof(T) ? (Func<object, T>)(_getter ??= EmitGetter<T>()) : null;

    private Func<object, T> EmitGetter<T>()
    {
        var method = new DynamicMethod("get_" + Name, Type, [typeof(object)], restrictedSkipVisibility: true);
        ILGenerator code = method.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Castclass, _member.DeclaringType!);
        if (_member is FieldInfo field)
            code.Emit(OpCodes.Ldfld, field);
        else
            code.Emit(OpCodes.Callvirt, ((PropertyInfo)_member).GetMethod!);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<object, T>>();
    }
}
