using System.Collections;
using Protocol;

namespace glib;

/// <summary>One loaded table: its message, and what has been worked out to look rows up in it.</summary>
internal sealed class ConfTable(string name, IMessage message)
{
    private bool _isPrepared;

    public IMessage Message => message;

    public IList? Rows { get; } = MessageType.Of(message.GetType()).FindMember("Arr")?.GetValue(message) as IList;

    /// <summary>Learned from the first row, so an empty table has none.</summary>
    public MessageType? RowType { get; private set; }

    /// <summary>Reads a row's key; null when the rows have no numeric key field.</summary>
    public Func<object, uint>? Key { get; private set; }

    public Dictionary<uint, IMessage>? UintIndex { get; private set; }

    public Dictionary<string, IMessage>? StringIndex { get; private set; }

    /// <summary>Builds the index. False when that was done before, or when the table has no rows or they lack the key field.</summary>
    public bool Prepare(TableScheme scheme)
    {
        if (_isPrepared || Rows is not [{ } firstRow, ..])
            return false;

        RowType = MessageType.Of(firstRow.GetType());
        if (Field(scheme.KeyField) is not { } keyField)
            return false;

        // A few tables declare their ids as signed.
        Key = keyField.Getter<int>() is { } signed ? row => (uint)signed(row) : keyField.Getter<uint>();
        if (scheme.IndexesKey)
            UintIndex = IndexBy(Key ?? Reader<uint>(scheme.KeyField));
        else if (scheme.TextField != null)
            StringIndex = IndexBy(Reader<string>(scheme.TextField));
        _isPrepared = true;
        return _isPrepared;
    }

    /// <summary>The rows' single field of that name, or null.</summary>
    public MessageMember? Field(string? fieldName) =>
        fieldName != null && RowType?.FindMember(fieldName) is { IsSingle: true } field ? field : null;

    /// <summary>Reads a field without boxing. Null when the rows lack it or, which is logged, it is of another type.</summary>
    public Func<object, T>? Reader<T>(string? fieldName)
    {
        MessageMember? field = Field(fieldName);
        if (field != null && field.Type != typeof(T))
            Debug.LogError($"{name}.{fieldName} is read as {typeof(T).Name}, but it is {field.Type.Name}.");
        return field?.Getter<T>();
    }

    private Dictionary<TKey, IMessage> IndexBy<TKey>(Func<object, TKey>? key) where TKey : notnull
    {
        if (key == null)
            return [];

        Dictionary<TKey, IMessage> index = new(Rows!.Count);
        foreach (IMessage row in Rows)
            index[key(row)] = row;
        return index;
    }
}
