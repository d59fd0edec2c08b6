/*
 * Turns messages into wire bytes and back, and prints them for the log by recursion. PrintObject
 * chooses a printer by the value's runtime type, and the message and list printers call it again
 * for what they hold, one level deeper. Members pass through Masked first, which judges a secret
 * by the member's name. ToString fills one shared builder under a lock, while the public Print
 * methods write into their caller's builder.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;
using System.Text;
using glib;
using Protocol;

/// <summary>Messages to bytes and back, and to indented text for the log, with their secrets masked. Any thread.</summary>
public static class ProtocolHelper
{
    private const string Mask = "***";

    // The schema spells some of them in two ways.
    private static readonly HashSet<string> SecretMembers = new(StringComparer.OrdinalIgnoreCase)
    {
        "AccessToken", "PayToken", "Sig", "DeviceToken", "BindingToken", "OpendKey", "GuestId", "DeviceUuid",
        "OpenId", "BindingOpenId", "OpenIdList", "Cdkey", "CdkeyStr",
        "Password", "ConfirmPass", "PhoneNumber", "IdCardNumber", "PayAccount",
    };

    private static readonly StringBuilder s_stringBuilderCache = new(16384);
    private static readonly Lock _lockToken = new();

    [return: NotNullIfNotNull(nameof(message))]
    public static byte[]? Serialize(IMessage? message) => message?.ToByteArray();

    /// <exception cref="WireFormatException">The bytes are no valid message.</exception>
    [return: NotNullIfNotNull(nameof(bytes))]
    public static T? Deserialize<T>(byte[]? bytes) where T : class, IMessage, new()
    {
        // Null stays null, but an empty array is not null and gives a new message with nothing
        // merged into it.
        if (bytes == null)
            return null;
        var message = new T();
        message.MergeFrom(bytes);
        return message;
    }

    /// <summary>A deep copy of all that goes over the wire.</summary>
    [return: NotNullIfNotNull(nameof(message))]
    public static T? Copy<T>(T? message) where T : class, IMessage, new() => Deserialize<T>(Serialize(message));

    public static string ToString(Type? type, object? value, int rootIndent)
    {
        // All threads share the builder, so clearing, filling and copying out must stay inside one
        // lock. With a rootIndent of 2 the outer braces stand after two spaces and the members
        // after three.
        lock (_lockToken)
        {
            PrintObject(type, value, PrintIndent(s_stringBuilderCache.Clear(), rootIndent), rootIndent);
            return s_stringBuilderCache.ToString();
        }
    }

    /// <param name="type">What the value was declared as; the value itself decides how it is printed.</param>
    public static void PrintObject(Type? type, object? value, StringBuilder text, int level)
    {
        switch (value)
        {
            // Must precede the next case, which would take script messages too. With no script
            // domain loaded the comparison is false, and the value goes on to that case.
            case IMessage when G.HvmManager.IlDomain?.IsScriptObject(value) == true:
                PrintHvmObject(value, text, level);
                break;
            case IMessage message:
                PrintMessage(message, text, level);
                break;
            case IDictionary map:
                PrintMap(map, text, level);
                break;
            // A byte array is an IList too; left out here, it reaches Plain and prints as its
            // length, not one line per byte.
            case IList list and not byte[]:
                PrintList(list, text, level);
                break;
            default:
                text.Append(Plain(value)).Append('\n');
                break;
        }
    }

    public static StringBuilder PrintIndent(StringBuilder text, int level) => text.Append(' ', level);

    /// <summary>Prints a message class of the scripts: its numbers, and of everything else only whether it is there.</summary>
    public static void PrintHvmObject(object? scriptObject, StringBuilder text, int level)
    {
        if (scriptObject == null)
        {
            text.Append("<?null>");
            return;
        }
        if (!IsHvmMessage(scriptObject.GetType().FullName!))
            return;

        text.Append("{\n");
        foreach (FieldInfo field in G.HvmManager.IlDomain?.Fields(scriptObject.GetType(), inherited: true) ?? [])
        {
            // A masked number has become a string by now, so PrintStackObject shows it as [Object]
            // instead of its digits.
            if (field.Name is not ("Parser" or "Descriptor"))
                PrintStackObject(PrintName(field.Name, text, level + 1), Masked(field.Name, field.GetValue(scriptObject))).Append('\n');
        }
        PrintIndent(text, level).Append("}\n");
    }

    public static StringBuilder PrintStackObject(StringBuilder text, object? value) => text.Append(value switch
    {
        null => "Null",
        int or uint or long or ulong or float or double or bool or Enum => Plain(value),
        _ => "[Object]",
    });

    public static bool IsHvmMessage(string fullName) => fullName.StartsWith("Pbdef.", StringComparison.Ordinal);

    /// <summary>
    /// A closed generic's full name begins with the open one's and goes on with the type arguments,
    /// so the prefix fits any element type.
    /// </summary>
    public static bool IsHvmRepeatedField(string fullName) =>
        fullName.StartsWith(typeof(RepeatedField<>).FullName!, StringComparison.Ordinal);

    public static bool IsHvmMapField(string fullName) => fullName.StartsWith(typeof(MapField<,>).FullName!, StringComparison.Ordinal);

    private static void PrintMessage(IMessage message, StringBuilder text, int level)
    {
        text.Append("{\n");
        // Arguments are evaluated before the call, so PrintName has written the name and colon by
        // the time PrintObject adds the value.
        foreach (MessageMember member in MessageType.Of(message.GetType()).Members)
            PrintObject(member.Type, Masked(member.Name, member.GetValue(message)), PrintName(member.Name, text, level + 1), level + 1);
        PrintIndent(text, level).Append("}\n");
    }

    private static void PrintList(IList list, StringBuilder text, int level)
    {
        text.Append("[\n");
        for (int i = 0; i < list.Count; i++)
            PrintObject(list[i]?.GetType(), list[i], PrintName($"[{i}]", text, level + 1), level + 1);
        PrintIndent(text, level).Append("]\n");
    }

    private static void PrintMap(IDictionary map, StringBuilder text, int level)
    {
        text.Append("{\n");
        foreach (DictionaryEntry entry in map)
            PrintName(Plain(entry.Key), text, level + 1).Append(Plain(entry.Value)).Append(",\n");
        PrintIndent(text, level).Append("}\n");
    }

    private static StringBuilder PrintName(string? name, StringBuilder text, int level) =>
        PrintIndent(text, level).Append(name).Append(':');

    /// <summary>
    /// The whole name must match, ignoring case. Null and the empty string stay as they are, but a
    /// 0 is masked, and a list becomes one mask, even when empty.
    /// </summary>
    private static object? Masked(string member, object? value) =>
        value is not (null or "") && SecretMembers.Contains(member) ? Mask : value;

    /// <summary>
    /// The invariant culture keeps numbers alike under every locale. Null gives an empty string, so
    /// nothing follows the colon.
    /// </summary>
    private static string? Plain(object? value) =>
        value is byte[] bytes ? $"{bytes.Length} bytes" : Convert.ToString(value, CultureInfo.InvariantCulture);
}
