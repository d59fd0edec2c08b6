/*
 * Decodes a root message of the class given to the constructor, then finds its list by member name
 * and yields each element's members as fields. The container of a field is its value already, so
 * GetValue only formats it and ignores the key.
 */
using System.Collections;
using System.Globalization;
using Protocol;

namespace glib;

/// <summary>Reads a message, as bytes or as Base64 text: the entries are the elements of its list "ary".</summary>
public sealed class ConfigSystemConfParser_Protobuf(Type decoderType) : ConfigParser
{
    private const string LogPrefix = "I18NConfParser_Protobuf:";

    private readonly MessageType _decoderType = MessageType.Of(decoderType);
    private IMessage? _decodedMessage;

    public override void Dispose() => _decodedMessage = null;

    /// <summary>
    /// The invariant culture keeps 1.5 as "1.5" on a device whose language writes a decimal comma.
    /// </summary>
    public override string GetValue(object? container, string key) => Convert.ToString(container, CultureInfo.InvariantCulture) ?? "";

    protected override void Read(byte[] bytes)
    {
        Dispose();
        IMessage message = _decoderType.Create();
        message.MergeFrom(bytes);
        // Stored only after the merge succeeds, so a broken message leaves no half-read entries.
        _decodedMessage = message;
    }

    protected override void Read(string text)
    {
        // Bad Base64 throws before the other Read is reached, and without this the previous
        // message would stay.
        Dispose();
        Read(Convert.FromBase64String(text));
    }

    protected override IEnumerable<IEnumerable<(string Name, object? Container)>> Entries()
    {
        if (_decodedMessage == null)
            return [];

        MessageMember? list = _decoderType.FindMember("ary") ?? _decoderType.FindMember("Ary");
        if (list?.GetValue(_decodedMessage) is IList entries)
            return entries.Cast<object>().Select(FieldsOf);

        Debug.LogError(LogPrefix, list == null ? "root message must have a 'ary' field" : "root message's 'ary' field must be 'repeated'");
        return [];
    }

    private static IEnumerable<(string Name, object? Container)> FieldsOf(object entry) =>
        MessageType.Of(entry.GetType()).Members.Select(member => (member.Name, member.GetValue(entry)));
}
