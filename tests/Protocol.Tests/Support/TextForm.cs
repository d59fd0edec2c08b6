using System.Collections;
using System.Globalization;
using System.Text;

namespace Protocol.Tests;

/// <summary>A message's values in the official text format, read by name and without any of the wire code.</summary>
internal static class TextForm
{
    public static string Of(object value) => value switch
    {
        IMessage message => $"{{ {string.Concat(Samples.WireMembers(MessageType.Of(message.GetType())).Select(m => Member(m, message)))}}}",
        DictionaryEntry entry => $"{{ key: {Of(entry.Key)} value: {Of(entry.Value!)} }}",
        string text => Of(Encoding.UTF8.GetBytes(text)),
        byte[] bytes => $"\"{string.Concat(bytes.Select(part => $"\\x{part:x2}"))}\"",
        Enum name => name.ToString("D"),
        bool flag => flag ? "true" : "false",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    private static string Member(MessageMember member, IMessage message)
    {
        object? value = member.GetValue(message);
        IEnumerable<object> values = value switch
        {
            // Empty bytes and a float of -0 are not sent either.
            null or byte[] { Length: 0 } or 0f => [],
            _ when member.IsSingle => [value],
            IDictionary map => map.Keys.Cast<object>().Select(key => (object)new DictionaryEntry(key, map[key])),
            _ => ((IList)value).Cast<object>(),
        };
        return string.Concat(values.Select(item => $"{member.Name}: {Of(item)} "));
    }
}
