using Engine.Scene;

/// <summary>The anchors of a battle scene: the twelve places, and the centres of the two sides and of the field.</summary>
public sealed class BattleRecordPlayerProperty : Component
{
    public SceneObject? placeHoldersLeft1, placeHoldersLeft2, placeHoldersLeft3;
    public SceneObject? placeHoldersLeft4, placeHoldersLeft5, placeHoldersLeft6;
    public SceneObject? placeHoldersRight1, placeHoldersRight2, placeHoldersRight3;
    public SceneObject? placeHoldersRight4, placeHoldersRight5, placeHoldersRight6;
    public SceneObject? enemyPoint, allPoint, minePoint;

    public override void Destroying()
    {
        placeHoldersLeft1 = null;
        placeHoldersLeft2 = null;
        placeHoldersLeft3 = null;
        placeHoldersLeft4 = null;
        placeHoldersLeft5 = null;
        placeHoldersLeft6 = null;
        placeHoldersRight1 = null;
        placeHoldersRight2 = null;
        placeHoldersRight3 = null;
        placeHoldersRight4 = null;
        placeHoldersRight5 = null;
        placeHoldersRight6 = null;
        enemyPoint = null;
        allPoint = null;
        minePoint = null;
    }

    /// <summary>Side 1 is on the left, any other on the right. Null for a position outside 1 to 6.</summary>
    public SceneObject? GetHolderTrans(uint gameIndex, uint warriorPos)
    {
        bool isLeft = gameIndex == Formation.OwnSide;
        return warriorPos switch
        {
            1 => isLeft ? placeHoldersLeft1 : placeHoldersRight1,
            2 => isLeft ? placeHoldersLeft2 : placeHoldersRight2,
            3 => isLeft ? placeHoldersLeft3 : placeHoldersRight3,
            4 => isLeft ? placeHoldersLeft4 : placeHoldersRight4,
            5 => isLeft ? placeHoldersLeft5 : placeHoldersRight5,
            6 => isLeft ? placeHoldersLeft6 : placeHoldersRight6,
            _ => null,
        };
    }
}
