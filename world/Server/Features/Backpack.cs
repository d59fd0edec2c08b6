/*
 * Answers the request to use an item: it finds the stack by serial number, checks that its row
 * allows use, takes one away and pays the currency through Purse. Both refusals come before the
 * first change, so they leave the stack untouched.
 */
using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>Using an item: one of a stack turns into the currency that its row names.</summary>
internal sealed class Backpack
{
    private readonly Tables _tables;

    public Backpack(GameServer server)
    {
        _tables = server.Tables;
        server.Requests.Handle<BackpackItemUseReq>(Use);
    }

    private IMessage? Use(RequestContext context, BackpackItemUseReq request)
    {
        var items = context.Player.Data.ItemPackage!.Items;
        if (items.FirstOrDefault(own => own.BaseInfo!.Sid == request.Sid) is not { BaseInfo: { } stack } item)
            return context.Refuse(ErrorCode.EBackpackItemDoesNotExist);
        if (_tables.Items.GetValueOrDefault(stack.Id) is not { CanUse: not 0 } row)
            return context.Refuse(ErrorCode.EInvliadReq);

        var gain = new RewardData { Type = (uint)RewardType.PrizeTypeAddItems, Data1 = (int)row.Param1, Data2 = (int)row.Param2 };
        var change = new BackpackDiffChangeNotify { UserBaseItems = { gain } };
        // A stack of 3 stays with 2 and is sent whole as an update. A stack of 1 reaches 0, leaves
        // the package, and only its serial number is sent.
        if (--stack.Num > 0)
        {
            change.BackPackUpdateItems.Add(item);
        }
        else
        {
            items.Remove(item);
            change.BackPackRemoveItems.Add(stack.Sid);
        }
        context.Push(change);
        Purse.Earn(context, _tables, (ITEM_TYPE)row.Param1, row.Param2);
        RedPoints.Update(context, _tables);
        return context.Succeed();
    }
}
