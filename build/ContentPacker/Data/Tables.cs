/*
 * Collects protobuf rows from any number of Add calls into one Table per row type, then turns them
 * into package files. Each Table holds an array message that its rows go into and the set of keys
 * seen. Has answers from those keys, so it is meaningful only once the rows are in. ToFiles comes
 * last and adds an enciphered scheme with one line per table.
 */
using System.Collections;
using System.Text;
using Protocol;
using Velquin.ContentPacker.Shipping;

namespace Velquin.ContentPacker.Data;

/// <summary>Gathers the rows of the tables, and makes their files and the scheme that tells the client how to index them.</summary>
internal sealed class Tables
{
    private const string SchemePath = glib.GConfDataSystem.SCHEME_REL_PATH;

    private readonly Dictionary<Type, Table> _tables = [];

    public static string PathOf(string table) => $"PBDatas/{table}.pbdata";

    /// <summary>
    /// An empty sequence creates no table, and so neither a file nor a scheme line. The first row
    /// of a type fixes its key field; later calls must name the same one.
    /// </summary>
    public void Add(IEnumerable<IMessage> rows, string keyField)
    {
        foreach (var row in rows)
        {
            var type = row.GetType();
            if (!_tables.TryGetValue(type, out var table))
            {
                table = new Table(type, keyField);
                _tables[type] = table;
            }
            if (table.KeyField != keyField)
                throw new ContentException($"{type.Name} has the key \"{table.KeyField}\" elsewhere");
            table.Add(row);
        }
    }

    /// <summary>
    /// Keys are compared as boxed objects, so the type counts too: 5u finds a uint key, the int 5
    /// does not. A table without a key field never has a match.
    /// </summary>
    public bool Has(Type rowType, object key) => _tables.TryGetValue(rowType, out var table) && table.Keys.Contains(key);

    public IEnumerable<(string Path, byte[] Content)> ToFiles()
    {
        var tables = _tables.OrderBy(table => table.Key.Name, StringComparer.Ordinal).ToList();
        // A row class Item gives "Item:Id;M;" with a uint Id, "Item:Code;M/S/Code;" with a string
        // Code, and "Item:;;" without a key.
        string scheme = string.Concat(tables.Select(table => $"{table.Key.Name}:{table.Value.KeyField};{table.Value.Mode};\n"));
        return tables.Select(table => (PathOf(table.Key.Name), table.Value.Message.ToByteArray()))
            .Append((SchemePath, Cipher.Encipher(Encoding.UTF8.GetBytes("#PDATA\n" + scheme), SchemePath)));
    }

    private sealed class Table
    {
        private readonly MessageMember? _key;
        private readonly IList _rows;

        public Table(Type rowType, string keyField)
        {
            var arrayType = MessageType.Of(
                rowType.Assembly.GetType($"{rowType.FullName}_ARR") ?? throw new ContentException($"{rowType.Name} is no table's row"));
            Message = arrayType.Create();
            KeyField = keyField;
            // Add puts rows only into this list and ToFiles serialises only Message, so it must be
            // the message's own list.
            _rows = (IList)arrayType.FindMember("Arr")!.GetValue(Message)!;
            _key = MessageType.Of(rowType).FindMember(keyField);
            if (_key is null && keyField != "")
                throw new ContentException($"{rowType.Name} has no field \"{keyField}\"");
        }

        public IMessage Message { get; }

        public string KeyField { get; }

        public HashSet<object?> Keys { get; } = [];

        /// <summary>The client indexes by unsigned numbers and by texts, and searches for any other key.</summary>
        public string Mode => _key?.Type == typeof(uint) ? "M" : _key?.Type == typeof(string) ? $"M/S/{KeyField}" : "";

        public void Add(IMessage row)
        {
            if (_key != null && !Keys.Add(_key.GetValue(row)))
                throw new ContentException($"{row.GetType().Name} has a row \"{_key.GetValue(row)}\" already");
            _rows.Add(row);
        }
    }
}
