/*
 * Feeds faulty floor plans to the packer and checks the reason and the source line it reports. The
 * packer calls the static Add, which runs whatever plan the test stored beforehand.
 */
using Velquin.Content.Dungeon;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Authoring;
using Velquin.Testing;

namespace Velquin.Content.Tests;

/// <summary>Mistakes in the plan of a floor fail the build, at the line that made them.</summary>
public sealed class FloorPlanTests : EngineTest
{
    /// <summary>
    /// Static because Add, which the packer calls without an instance, has to reach it; it must be
    /// set before Pack.
    /// </summary>
    private static Action _plan = () => { };

    /// <summary>
    /// Keep the words and their plan on one line: the test looks for the words in the very line
    /// that the mistake names.
    /// </summary>
    public static TheoryData<string, Action> Mistakes => new()
    {
        { "stands between two cells", () => _ = new Floor(1, 1, ". .\n. .") },
        { "no ground '?'", () => _ = new Floor(1, 1, ". ?") },
        { "'a' is in the picture twice", () => _ = new Floor(1, 1, "a . a") },
        { "no place 'b'", () => new Floor(1, 1, ". a").Lamp('b') },
        { "nothing stands on the place 'a'", () => new Floor(1, 1, ". a").AddAssets() },
        { "no text \"Nowhere\"", () => new Floor(1, 1, ". a").Signpost('a', "Nowhere") },
        { "no straight line", () => new Floor(1, 1, "a ~ ~\n ~ ~ b").Raft('a', 'b') },
        { "a raft needs", () => new Floor(1, 1, ". R ~ r .\n .").Raft('R', 'r') },
        { "a millstone needs", () => new Floor(1, 1, ". M : P .").Millstone('M', 'P') },
    };

    [Theory]
    [MemberData(nameof(Mistakes), DisableDiscoveryEnumeration = true)]
    public void A_mistake_is_told(string words, Action plan)
    {
        _plan = plan;
        var packer = new Packer(TempFolder, Path.Combine(TempFolder, "Cache"), "Desk");

        var mistake = Assert.Throws<ContentException>(() => packer.Pack([typeof(FloorPlanTests)]));

        Assert.Contains(words, mistake.Message);
        // Quotes are escaped in the source, so the expected words are escaped likewise before the
        // search. Line counts from 1, the array from 0.
        Assert.Contains(words.Replace("\"", "\\\""), File.ReadAllLines(mistake.File!)[mistake.Line - 1]);
    }

    [Assets]
    private static void Add() => _plan();
}
