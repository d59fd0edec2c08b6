/*
 * Lays out the second floor from a text map, in which letters mark the cells that the calls below
 * refer to. Things that others depend on are made first: the giant before the portal it wakes, the
 * beacon and chests before their goals. The beacon and the start share one named patch of fog.
 * Pack closes the floor after everything has been added.
 */
using Pbdef;
using static Velquin.Content.Dungeon.Steps;
using static Velquin.Content.ItemTables;

namespace Velquin.Content.Dungeon;

/// <summary>The second floor: over the bridge to the crossbow, back and through the thorns, and by crane to the giant.</summary>
internal static class AntlerHeights
{
    [Assets]
    private static void Add()
    {
        var floor = new Floor(id: 2, region: 3, """
                                        ^ ^ * ^
                 ^ * ^                 * , O , #
              * , X . *               ^ . : . Z *
             ^ . . : . , ^             % : : , %
              % . : : e E           ^ * & G & ^
                 & : % &         F f : : : : . N *
                ^ : & ~           % . a , Q . , &
               * : : " ~ ~           & % . , %
                * H ~ ~ ~ ~ ~ C . *
               * . : " ~ ~ ~ . : . , ^ * ^
            ^ . , : . % ~ ~ ~ . : W : : w , *
             * . : : : : B : : : . . , . . Y ^
              % : . S . ~ ~ " . , & % . , %
               @ : . , % ~ ~ ~ & %
              & . , . V " ~
                 % & % ~
            """);

        // Ties the beacon's LiftFog to the NameFog in the start. Both must use the same name, or
        // the beacon would lift nothing.
        const string heights = "Heights";
        Thing[] chests =
        [
            floor.Chest('Y', Prize((uint)ITEM_TYPE.Gold, 15_000), Prize(Peach, 3)),
            floor.Chest('X', Prize((uint)ITEM_TYPE.Diamond, 60), Prize(Journal, 2)),
            floor.Chest('Z', Prize((uint)ITEM_TYPE.Diamond, 120), Prize(Elixir, 2), Prize(Ingot, 2)),
        ];
        Thing giant = floor.Monster('G', Figure.Giant, ".G.W.M", level: 18);
        Thing portal = floor.Portal('O', "Floor.2.Asleep", wokenBy: giant);
        Thing beacon = floor.Lamp('a', Tip("Floor.2.Lifted")).Whenever(Thing.Done, null, LiftFog(heights));

        // The fog has its name before the map begins, when a beacon that is lit already drives it off.
        floor.Start(LiftFog(floor.Picture.Near('O', 1)), Tour(portal))
            .On(0, DungeonTileTriggerType.TILE_CREATE, null, NameFog(heights, floor.Picture.Near('G', 5)));
        floor.Signpost('S', "Floor.2.Sign");
        // The lever is built first, as the argument, and handed to the bridge that it works.
        floor.Bridge('B', floor.Lever('V'));
        floor.Monster('W', Figure.Wisp, "W.W.M.", level: 15, patrolsTo: 'w');
        floor.Crossbow('C', thornAt: 'H');
        // Each letter must also stand in the map above, so moving a crane means editing the map
        // and not this call.
        floor.Cranes('E', 'e', 'F', 'f');
        floor.Spring('Q');
        floor.Shrine('N', flame: Prize(Elixir, 3), leaf: Prize(Peach, 12), shield: Prize(Ingot, 3));

        floor.Goal("Goal.Beacon", beacon);
        floor.Goal("Goal.Chests", chests);
        floor.Goal("Goal.Giant", giant);
        floor.Pack();
    }
}
