/// <summary>Applies the operation Script to the text variable String0, with String1 and String2. "a->b" reads a and writes b.</summary>
public sealed class DungeonTileAction_RuntimeStringValueModify : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        // Without the separator, one name is both read and written. Parts after the second are
        // ignored.
        string[] names = evt.String0.Split(PV_STRING_PREFIX);
        string text = execContext.EventManager.GetStringValue(names[0]);
        string target = names.Length > 1 ? names[1] : names[0];
        execContext.EventManager.PushStringValue(target, Calculate(evt, text));
        return true;
    }

    /// <summary>
    /// "Assign" leaves the text unchanged, which with "a-&gt;b" copies a to b. "UniqueAdd" looks
    /// for a substring, so adding "a" to "ab" changes nothing. "Replace" and "UniqueRemove" need a
    /// String1 that isn't empty, as string.Replace raises otherwise.
    /// </summary>
    private static string Calculate(DungeonTileEvent evt, string text) => evt.Script switch
    {
        "SetValue" => evt.String1,
        "Append" => text + evt.String1,
        "Prepend" => evt.String1 + text,
        "Replace" => text.Replace(evt.String1, evt.String2),
        "UniqueAdd" => text.Contains(evt.String1) ? text : text + evt.String1,
        "UniqueRemove" => text.Replace(evt.String1, ""),
        "Assign" or _ => text,
    };
}
