/// <summary>Shows (Script "Active") or hides ("Deactive") the part of the source tile that String0 names.</summary>
[ForScripts]
public sealed class DungeonTileAction_ToggleChildActive : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        // FindLast lets the last of several parts with the same name win. A name that matches no
        // part changes nothing and still returns true.
        if (string.IsNullOrEmpty(evt.String0) || sourceTile.SubObjects.FindLast(part => part.name == evt.String0)?.obj is not { } found)
            return true;

        if (evt.Script == "Active")
        {
            found.Active = true;
            // The sorting list is kept in step with Active: a part joins it when shown and leaves
            // it when hidden.
            execContext.SortingOrderScript.AddObject(found);
        }
        else if (evt.Script == "Deactive")
        {
            found.Active = false;
            execContext.SortingOrderScript.RemoveObject(found);
        }
        return true;
    }
}
