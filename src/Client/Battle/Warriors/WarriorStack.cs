using Engine.Scene;

/// <summary>The drawing order of warriors on a field that is seen from above: who stands lower is nearer.</summary>
internal static class WarriorStack
{
    /// <summary>Where its feet are at this moment, also in the middle of a move.</summary>
    public static float HeightOf(RoleWarrior warrior, Transform field) =>
        field.PointToLocal((warrior._containerRoles != null ? warrior._containerRoles : warrior.Transform).Position).Y;

    /// <summary>Makes them the last children of their parents, in this order. Where they are so already, nothing is drawn anew.</summary>
    public static void Arrange(List<BattleRecordPlayerWarrior> farToNear)
    {
        if (IsArranged(farToNear))
            return;
        foreach (BattleRecordPlayerWarrior warrior in farToNear)
            warrior.Transform.MoveLast();
    }

    private static bool IsArranged(List<BattleRecordPlayerWarrior> farToNear)
    {
        for (int index = 0; index < farToNear.Count; index++)
        {
            Transform standing = farToNear[index].Transform;
            if (standing.Parent is not { } parent)
                continue;

            int nearer = 0;
            for (int other = index + 1; other < farToNear.Count; other++)
                nearer += ReferenceEquals(farToNear[other].Transform.Parent, parent) ? 1 : 0;
            if (!ReferenceEquals(parent.Child(parent.ChildCount - 1 - nearer), standing))
                return false;
        }
        return true;
    }
}
