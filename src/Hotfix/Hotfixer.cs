using System.Linq.Expressions;
using System.Reflection;

namespace glib;

/// <summary>
/// Lets scripts replace compiled operations by name. The file <c>*.slots.txt</c> beside each woven assembly lists every slot
/// with the signature that its replacement must have; an overload is named with its number, as in "Retrive_1".
/// </summary>
public static class Hotfixer
{
    public const BindingFlags CommonBindingFlags =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private const string MethodPrefix = "__Hotfix_";
    private const string ConstructorPrefix = "_c__Hotfix_";

    public static bool FixMethod(string className, string methodName, MethodInfo? methodInfo) =>
        FixRaw(className, MethodPrefix + methodName, methodInfo);

    public static bool FixGetter(string className, string propertyName, MethodInfo? methodInfo) =>
        FixRaw(className, MethodPrefix + "get_" + propertyName, methodInfo);

    public static bool FixSetter(string className, string propertyName, MethodInfo? methodInfo) =>
        FixRaw(className, MethodPrefix + "set_" + propertyName, methodInfo);

    /// <summary>The replacement of a constructor runs after the compiled one, not instead of it.</summary>
    public static bool FixCtor(string className, string? methodName, MethodInfo? methodInfo) =>
        FixRaw(className, ConstructorPrefix + (string.IsNullOrEmpty(methodName) ? "ctor" : methodName), methodInfo);

    /// <summary>Fills the slot. Without a method it empties the slot and answers false: that is how a replacement is removed.</summary>
    public static bool FixRaw(string className, string fieldName, MethodInfo? methodInfo)
    {
        if (SlotFinder.FindClass(className) is not { } type)
        {
            HotfixLog.Error($"HotFix:class not found: [{className}]");
            return false;
        }
        if (SlotFinder.FindSlot(type, fieldName) is not { } slot)
        {
            HotfixLog.Error($"HotFix:ReplaceField type:{type.Name} fieldName:{fieldName} not find!");
            return false;
        }
        if (methodInfo == null)
        {
            slot.SetValue(null, null);
            HotfixLog.Error($"HotFix:ReplaceFunction type:HotMethod `{type.Name}` is null!");
            return false;
        }

        if (ReplacementForm.MistakeIn(methodInfo, type, fieldName.Split(MethodPrefix)[^1]) is { } mistake)
            HotfixLog.Error(mistake);
        slot.SetValue(null, new DelegateBridge(methodInfo));
        HotfixLog.Message($"Hotfix Success:{type.Name}::{fieldName},@{methodInfo}");
        return true;
    }

    /// <summary>Runs the compiled body of a replaced method. The name must not be overloaded.</summary>
    public static object? CallOriginMethod(string className, string methodName, object? thisObj, object?[]? paramList)
    {
        if (SlotFinder.FindClass(className) is not { } type)
            return NotFound("type", className);
        if (type.GetMethod(methodName, CommonBindingFlags) is not { } method)
            return NotFound("methodInfo", methodName);

        // The replacement stays in its slot, where other threads go on to find it, and where it can be exchanged or removed meanwhile.
        return SlotFinder.FindSlot(method.DeclaringType!, MethodPrefix + methodName)?.GetValue(null) is DelegateBridge replacement
            ? replacement.PassOver(() => InvokeExactly(method, thisObj, paramList))
            : InvokeExactly(method, thisObj, paramList);
    }

    /// <summary>Reads any field, private ones and slots included.</summary>
    public static object? GetFieldValue(string className, string fieldName, object? thisObj)
    {
        if (SlotFinder.FindClass(className) is not { } type)
            return NotFound("type", className);

        FieldInfo? field = type.GetField(fieldName, CommonBindingFlags) ?? SlotFinder.FindSlot(type, fieldName);
        return field != null ? field.GetValue(thisObj) : NotFound("fieldInfo", fieldName);
    }

    /// <summary>Runs that very method. Reflection alone would run an override, which may be what called here.</summary>
    [EditorOnlyMethod]
    private static object? InvokeExactly(MethodInfo method, object? thisObj, object?[]? paramList)
    {
        bool canBeOverridden = method is { IsVirtual: true, IsAbstract: false, ContainsGenericParameters: false }
            && method.DeclaringType is { IsSealed: false } type && type.IsInstanceOfType(thisObj);
        if (!canBeOverridden)
            return method.Invoke(thisObj, BindingFlags.DoNotWrapExceptions, null, paramList, null);

        Type form = Expression.GetDelegateType([.. method.GetParameters().Select(parameter => parameter.ParameterType), method.ReturnType]);
        object exactly = Activator.CreateInstance(form, thisObj, method.MethodHandle.GetFunctionPointer())!;
        return form.GetMethod("Invoke")!.Invoke(exactly, BindingFlags.DoNotWrapExceptions, null, paramList, null);
    }

    [EditorOnlyMethod]
    private static object? NotFound(string kind, string name)
    {
        HotfixLog.LookupError($"Can not find {kind}:{name}");
        return null;
    }
}
