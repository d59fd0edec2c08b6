/// <summary>The rows of the tables that a module depends on.</summary>
public static class TableRow
{
    public static T? Find<T>(uint id) where T : class => G.ConfDataSystem.GetConfItemFromUintDic(typeof(T).Name, id) as T;

    public static IEnumerable<T> All<T>() => G.ConfDataSystem.GetConfList(typeof(T).Name)?.Cast<T>() ?? [];

    /// <summary>An empty row for an unknown id: a server that is ahead of the tables costs a picture, not the window.</summary>
    public static T Get<T>(uint id) where T : class, new() => Find<T>(id) ?? new T();
}
