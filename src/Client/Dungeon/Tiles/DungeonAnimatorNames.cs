/// <summary>The parameters by which a map tells the animators of its tiles and bullets what happens.</summary>
public static class DungeonAnimatorNames
{
    /// <summary>A trigger for each state that is entered: the state's number follows.</summary>
    public const string SwitchTo = "Sys.SwitchTo.";

    /// <summary>The number of the state.</summary>
    public const string CurState = "Sys.CurState";

    /// <summary>1 during a flight.</summary>
    public const string Flying = "Sys.Flying";

    /// <summary>A trigger.</summary>
    public const string FlyStart = "Sys.FlyStart", FlyEnd = "Sys.FlyEnd";

    /// <summary>Degrees between the way of a flight and the map's depth.</summary>
    public const string FlyAngle = "Sys.FlyAngle";

    /// <summary>A trigger after a flight whose carrier is to hide.</summary>
    public const string DoHide = "Sys.DoHide";

    /// <summary>1 during a ride, a push, a tile's walk, or the flight of a bullet.</summary>
    public const string Drifting = "Sys.Drifting";

    /// <summary>The direction of the present step from 1 to 6, and the same times 10 plus 1.</summary>
    public const string DriftDir = "Sys.DriftDir", DriftInt = "Sys.DriftInt";

    /// <summary>A trigger of the bullet.</summary>
    public const string BulletHit = "Sys.BulletHit";
}
