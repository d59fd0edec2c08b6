using System.Collections;
using Protocol;

namespace Pbdef;

/// <summary>A message class as a script would write it, which serves both as a table and as the root of a configuration file.</summary>
public sealed class SCRIPTED_CONF_ARR : IMessage
{
    private readonly CONST_CONF_ARR _table = new();

    public IList Arr => _table.Arr;

    public IList ary => _table.Arr;

    public void MergeFrom(WireReader input) => _table.MergeFrom(input);

    public void WriteTo(WireWriter output) => _table.WriteTo(output);

    public int CalculateSize() => _table.CalculateSize();
}
