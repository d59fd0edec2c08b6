using System.Collections;
using System.Numerics;
using Protocol;

namespace glib;

// Lookups through an index take constant time and allocate nothing; all others walk the rows in the order of the file.
public sealed partial class GConfDataSystem
{
    private static readonly Dictionary<uint, IMessage> NoIndex = [];

    /// <summary>The table's array message.</summary>
    public IMessage? GetConfDataFull(string name) => Find(name)?.Message;

    public IList? GetConfList(string name) => Find(name)?.Rows;

    public int GetTotalConfCount(string name) => GetConfList(name)?.Count ?? 0;

    public Dictionary<uint, IMessage>? GetConfUintDic(string name) => Find(name)?.UintIndex;

    public Dictionary<uint, IMessage>.Enumerator GetConfUintDicEnumerator(string name) => (GetConfUintDic(name) ?? NoIndex).GetEnumerator();

    public Dictionary<string, IMessage>? GetConfStringDic(string name) => Find(name)?.StringIndex;

    /// <summary>The last row of that key.</summary>
    public IMessage? GetConfItemFromUintDic(string name, uint id) => GetConfUintDic(name)?.GetValueOrDefault(id);

    /// <summary>The last row of that key.</summary>
    public IMessage? GetConfItemFromStringDic(string name, string? id) => id == null ? null : GetConfStringDic(name)?.GetValueOrDefault(id);

    /// <summary>The first row of that key; needs no index.</summary>
    public IMessage? GetConfItemFromList(string name, uint id)
    {
        if (Find(name) is not { Rows: { } rows, Key: { } key })
            return null;

        for (int i = 0; i < rows.Count; i++)
        {
            if (key(rows[i]!) == id)
                return (IMessage?)rows[i];
        }
        return null;
    }

    /// <param name="pairs">Field names and wanted values in turn, each of its field's own type.</param>
    public IMessage? GetConfItemFromList_MultiCond(string name, params object?[] pairs) => Matching(name, pairs)?.FirstOrDefault();

    /// <summary>Null for a table without rows and for an unknown field.</summary>
    /// <param name="value">Of the field's own type: the int 5 does not match a uint field that holds 5.</param>
    public List<IMessage>? CollectConfItem(string name, string fieldName, object? value) => Matching(name, [fieldName, value])?.ToList();

    /// <summary>Empty for a table without rows; null for an unknown field or an incomplete pair.</summary>
    /// <param name="pairs">Field names and wanted values in turn, each of its field's own type.</param>
    public List<IMessage>? CollectConfItem_MultiCond(string name, params object?[] pairs) =>
        Find(name)?.RowType == null && pairs.Length % 2 == 0 ? [] : Matching(name, pairs)?.ToList();

    public uint CollectMaxValue_Uint(string name, string fieldName) => Column<uint>(name, fieldName).Max(cell => (uint?)cell.Value) ?? 0;

    /// <summary>Among the rows that meet the condition, the first with the largest value, if that is above 0.</summary>
    public IMessage? CollectMaxValueConf_UintOn(string name, string fieldName, string conditionFieldName, uint conditionValue)
    {
        if (Find(name)?.Reader<uint>(conditionFieldName) is not { } condition)
            return null;

        (IMessage? Row, uint Value) best = default;
        foreach ((IMessage row, uint value) in Column<uint>(name, fieldName))
        {
            if (value > best.Value && condition(row) == conditionValue)
                best = (row, value);
        }
        return best.Row;
    }

    /// <summary>The first row with the smallest value that reaches the reference.</summary>
    public IMessage? FindFirstBeyondItem_Uint(string name, string fieldName, uint reference) =>
        FindFirstBeyondItem(name, fieldName, reference);

    /// <inheritdoc cref="FindFirstBeyondItem_Uint"/>
    public IMessage? FindFirstBeyondItem_Ulong(string name, string fieldName, ulong reference) =>
        FindFirstBeyondItem(name, fieldName, reference);

    /// <summary>The row before the first that reaches the reference; that one itself if it is the first, the last if none does.</summary>
    public IMessage? FindPreviousBeyondItem_Ulong(string name, string fieldName, ulong reference)
    {
        IMessage? previous = null;
        foreach ((IMessage row, ulong value) in Column<ulong>(name, fieldName))
        {
            if (value >= reference)
                return previous ?? row;
            previous = row;
        }
        return previous;
    }

    private IMessage? FindFirstBeyondItem<T>(string name, string fieldName, T reference) where T : struct, INumber<T>
    {
        (IMessage? Row, T Value) best = default;
        foreach ((IMessage row, T value) in Column<T>(name, fieldName))
        {
            if (value >= reference && (best.Row == null || value < best.Value))
                best = (row, value);
        }
        return best.Row;
    }

    /// <summary>Every row with its value of the field; nothing when table or field is missing.</summary>
    private IEnumerable<(IMessage Row, T Value)> Column<T>(string name, string fieldName) =>
        Find(name) is { } table && table.Reader<T>(fieldName) is { } read
            ? table.Rows!.Cast<IMessage>().Select(row => (row, read(row)))
            : [];

    private IEnumerable<IMessage>? Matching(string name, object?[] pairs)
    {
        if (Find(name) is not { RowType: not null } table || pairs.Length % 2 != 0)
            return null;

        IEnumerable<IMessage> rows = table.Rows!.Cast<IMessage>();
        for (int i = 0; i < pairs.Length; i += 2)
        {
            if (table.Field(pairs[i] as string) is not { } field)
                return null;

            // Nearly all conditions are on uint fields, which are spared the boxing of every row's value.
            object? wanted = pairs[i + 1];
            rows = wanted is uint number && field.Getter<uint>() is { } read
                ? rows.Where(row => read(row) == number)
                : rows.Where(row => Equals(field.GetValue(row), wanted));
        }
        return rows;
    }
}
