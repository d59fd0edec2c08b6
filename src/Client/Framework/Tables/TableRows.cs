using glib;

/// <summary>Hands the rows of a table to a manager once the table is there.</summary>
internal static class TableRows
{
    /// <summary>Loads the table that is named after the row class. If that fails, nothing is called.</summary>
    public static void Load<TRow>(Action<TRow> take) => G.ConfDataSystem.LoadConf(typeof(TRow).Name, _ =>
    {
        foreach (TRow row in G.ConfDataSystem.GetConfList(typeof(TRow).Name) ?? Array.Empty<TRow>())
            take(row);
    });
}
