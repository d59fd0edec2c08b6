/*
 * Turns the server's hint info into store entries that UINewMsgHintListener reads back through the
 * same key methods. The initial info passes through Populate, which writes entry by entry and logs
 * them in one report when debugging is on; single and custom hints are set directly.
 */
using System.Globalization;
using System.Text;
using glib;
using Pbdef;

/// <summary>Writes the state of the red points into the session's store, one key a hint, where their listeners watch it.</summary>
public static class NewMsgHintDataPopulator
{
    public const string DATA_KEY_PREFIX = "msg_hint_";
    public const string DATA_CUSTOM_PREFIX = "msg_custonKey_";

    private const int MaskBits = 64;

    public static string MakeTypeKey(int type) => DATA_KEY_PREFIX + type.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The separate prefix keeps a custom key "5" apart from hint type 5.
    /// </summary>
    public static string MakeCustomHintKey(string? key) => DATA_CUSTOM_PREFIX + key;

    public static void PopulateInitHintToDataCenter(GDataSystem? dataSystem, NewMsgHintInfo? userHintInfo)
    {
        if (dataSystem == null || userHintInfo == null)
            return;

        // Bit n belongs to type n: a mask of 5 writes 1 for types 0 and 2, and 0 for the other 62.
        PopulateBoolHintToDataCenter(dataSystem, userHintInfo.BoolHints);
        // Runs second, so a record whose type is below 64 replaces the number just written.
        PopulateComplexHintToDataCenter(dataSystem, userHintInfo.ComplexHints);
    }

    /// <summary>Writes 0 or 1 for each of the hint types 0 to 63.</summary>
    public static void PopulateBoolHintToDataCenter(GDataSystem dataSystem, ulong hintMask) =>
        Populate(dataSystem, Enumerable.Range(0, MaskBits).Select(bit => (bit, (object)(uint)((hintMask >> bit) & 1))));

    /// <summary>Writes each record itself under the key of its type.</summary>
    public static void PopulateComplexHintToDataCenter(GDataSystem dataSystem, IList<ComplexNewMsgHintItem>? complexHints)
    {
        // A null list leaves earlier records in the store.
        if (complexHints != null)
            Populate(dataSystem, complexHints.Select(hint => ((int)hint.HintType, (object)hint)));
    }

    public static void PopulateSingleHintData(NEW_MSG_HINT_TYPE type, uint value) => G.S.DataSystem.Set(MakeTypeKey((int)type), value);

    public static void PopulateCustomHintData(string? key, uint value) => G.S.DataSystem.Set(MakeCustomHintKey(key), value);

    private static void Populate(GDataSystem dataSystem, IEnumerable<(int Type, object Value)> hints)
    {
        StringBuilder? report = Debug.enabled ? new() : null;
        foreach ((int type, object value) in hints)
        {
            // Numbers must be boxed as uint: the listener unboxes whatever is not a record to
            // uint, and a boxed int would throw there.
            dataSystem.Set(MakeTypeKey(type), value);
            report?.Append($"DATA_KEY_PREFIX_{(NEW_MSG_HINT_TYPE)type}___int:{type}....红点值：{value}\n");
        }

        if (report != null)
            Log.Debug(report);
    }
}
