/*
 * Merges table rows into a reward and pays a reward out to the player of a request. Of builds the
 * reward without touching the player; Give then looks up each prize, changes the player's data and
 * queues the notices. Backpack changes share one notice, while the purse pushes its own.
 */
using Pbdef;

namespace Velquin.Server;

/// <summary>Rewards: currencies go into the purse, all else into the backpack.</summary>
internal static class Prizes
{
    /// <summary>Rows of a table as one reward, in which each item stands once.</summary>
    public static RewardInfo Of(IEnumerable<RewardItem> rows, long times = 1)
    {
        var reward = new RewardInfo();
        // Rows 7×2, 9×1 and 7×3 with times 2 become 7×10 and 9×2; sums of zero or less are left
        // out.
        reward.PrizeDataAry.AddRange(rows.GroupBy(row => row.Data1).Select(item => new RewardData
        {
            Type = (uint)RewardType.PrizeTypeAddItems,
            Data1 = (int)item.Key,
            Data2 = (int)(times * item.Sum(row => row.Data2)),
        }).Where(prize => prize.Data2 > 0));
        return reward;
    }

    public static void Give(RequestContext context, Tables tables, RewardInfo reward)
    {
        var change = new BackpackDiffChangeNotify();
        foreach (RewardData prize in reward.PrizeDataAry)
        {
            // The id of a currency is its type.
            ITEM_CONF row = tables.Items[(uint)prize.Data1];
            if (row.Id == row.Type)
                Purse.Earn(context, tables, (ITEM_TYPE)row.Type, prize.Data2);
            else
                change.BackPackUpdateItems.Add(Stow(context.Player.Data.ItemPackage!.Items, row.Id, (uint)prize.Data2));
        }
        if (change.BackPackUpdateItems.Count > 0)
            context.Push(change);
        // Comes last because the hints are worked out from the purse and backpack as they now
        // stand.
        RedPoints.Update(context, tables);
    }

    private static ItemPackageItem Stow(IList<ItemPackageItem> items, uint id, uint count)
    {
        ItemPackageItem? stack = items.FirstOrDefault(own => own.BaseInfo!.Id == id);
        if (stack == null)
        {
            // An empty backpack gives a maximum of 0, so the first Sid is 1.
            stack = new() { BaseInfo = new() { Sid = items.Select(own => own.BaseInfo!.Sid).DefaultIfEmpty().Max() + 1, Id = id } };
            items.Add(stack);
        }
        stack.BaseInfo!.Num += count;
        return stack;
    }
}
