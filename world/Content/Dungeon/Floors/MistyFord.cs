/*
 * Lays out the first floor from a text map whose letters name the cells of its things. Lamps,
 * chests and the tiger are kept in variables, since the keeper's answers, the portal and the goals
 * refer to them again. Pack ends the building, after the last goal.
 */
using Pbdef;
using static Velquin.Content.Dungeon.Steps;
using static Velquin.Content.ItemTables;

namespace Velquin.Content.Dungeon;

/// <summary>The first floor: the keeper, three lamps, a tiger in the way, a raft, and a millstone that opens the gate.</summary>
internal static class MistyFord
{
    [Assets]
    private static void Add()
    {
        var floor = new Floor(id: 1, region: 1, """
                  ^ ^ *                 ^ * ^
                 * . , X ^             * , O , #
              ^ . b : . * ~ ~         ^ . : . , *
               * , : : . " ~ ~ ~       % : : , %
              # . . : . ~ ~ ~ ~ ~ ~ ~ ^ & G & ^
               % . : : S ~ ~ ~ ~ ~ ~ " . : : . *
              ^ * . : : : R ~ ~ r : : : : . c , ^
               ^ % : & " ~ ~ ~ ~ ~ ~ . : . . . *
                * T & ~ ~ ~ ~ ~ ~ ~ , . : & ~ ~ ~
               * . : % ~ ~     ~ ~ * . : : M : : P ~
              * . , : . % ~       ^ . , . & ~ ~ ~ ~
             ^ . a : : . Y "         * Z . %
              * . : K , . ~ ~         & %
               % @ : . % ~ ~
                & . , %
            """);

        // The same three lamps wake the portal, are shown by the keeper's first answer and make up
        // a goal, so a fourth would have to join this array.
        Thing[] lamps = [floor.Lamp('a'), floor.Lamp('b'), floor.Lamp('c')];
        Thing[] chests =
        [
            floor.Chest('Y', Prize((uint)ITEM_TYPE.Gold, 8_000), Prize(Peach, 2)),
            floor.Chest('X', Prize((uint)ITEM_TYPE.Diamond, 40), Prize(Journal, 1)),
            floor.Chest('Z', Prize((uint)ITEM_TYPE.HeroExperience, 500), Prize(Rune, 3), Prize(Ingot, 1)),
        ];
        Thing tiger = floor.Monster('T', Figure.Tiger, "T.T.W.", level: 14);
        floor.Start(Say("Floor.1.Opening"));
        // Answers count from 1 in the order of the pairs: "Share" lifts the fog within 1 of each
        // lamp and tours them, "Wonder" does so for the tiger.
        floor.Keeper('K', Ask(["Floor.1.Greeting"], ("Floor.1.Share", "Floor.1.Thanks"), ("Floor.1.Wonder", "Floor.1.Warning")))
            .OnAnswer(1, LiftFog([.. "abc".SelectMany(lamp => floor.Picture.Near(lamp, 1))]), Tour(lamps))
            .OnAnswer(2, LiftFog(floor.Picture.Near('T', 1)), Tour(tiger));
        floor.Signpost('S', "Floor.1.Sign");
        floor.Raft('R', farEnd: 'r');
        // The millstone is made first, as the argument, and its plate lies at the letter P.
        floor.Gate('G', openedBy: floor.Millstone('M', plate: 'P'));
        floor.Portal('O', "Floor.1.Asleep", wokenBy: lamps);

        floor.Goal("Goal.Lamps", lamps);
        floor.Goal("Goal.Chests", chests);
        floor.Goal("Goal.Tiger", tiger);
        floor.Pack();
    }
}
