using Pbdef;

namespace Velquin.Content;

/// <summary>The one server of the local world. Its address is not here: it changes with every start.</summary>
internal static class Servers
{
    [Table]
    private static SERVER_CONF[] Rows() => [new() { Id = 1, Num = "S1", Name = "琥珀渡 Amber Ferry" }];
}
