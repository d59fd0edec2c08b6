/// <summary>Requests of models by path.</summary>
[ForScripts]
public static class RoleWarriorPool
{
    public static Dictionary<string, GameAssetRequest>? createdRoleDicts;

    /// <summary>Does not call back for a path that nobody has entered.</summary>
    public static void Get(string? createRolePath, Action<GameAssetRequest>? getedCallBack)
    {
        if (getedCallBack == null || string.IsNullOrEmpty(createRolePath))
            return;
        createdRoleDicts ??= [];
        if (createdRoleDicts.TryGetValue(createRolePath, out GameAssetRequest? request))
            getedCallBack(request);
    }

    [ForScripts]
    public static void ReBack(string? createRolePath)
    {
    }
}
