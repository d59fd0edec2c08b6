/*
 * Makes a row of needed experience for each of 60 player levels, and one mail row for each notice.
 */
using Pbdef;

namespace Velquin.Content;

/// <summary>The player's levels and the notices on the board.</summary>
internal static class LobbyTables
{
    /// <summary>
    /// Level 1 asks for 100 and level 10 for 550.
    /// </summary>
    [Table]
    private static IEnumerable<PLAYER_CONF> PlayerLevels() =>
        Enumerable.Range(1, 60).Select(level => new PLAYER_CONF { Id = (uint)level, UpgradeNeedExp = 50 + 50 * (uint)level });

    /// <summary>
    /// Ids follow the order of the names.
    /// </summary>
    [Table]
    private static IEnumerable<MAIL_CONF> Notices() => ((string[])["Welcome", "Growth", "Company"]).Select((name, index) => new MAIL_CONF
    {
        Id = (uint)index + 1,
        Title = Require.Text($"Notice.{name}"),
        Name = Require.Text($"Notice.{name}.Sender"),
        Content = Require.Text($"Notice.{name}.Text"),
    });
}
