namespace Velquin.Content.Figures;

/// <summary>How far bones are turned from rest, in degrees with the clock, and how far the hip has moved; y points down.</summary>
internal sealed class Pose(float hipX = 0, float hipY = 0)
{
    private readonly Dictionary<string, float> _turns = [];

    public static Pose Rest { get; } = new();

    public Vector2 HipMove { get; } = new(hipX, hipY);

    public float this[string bone]
    {
        get => _turns.GetValueOrDefault(bone);
        init => _turns[bone] = value;
    }

    /// <summary>The same pose, but for these bones.</summary>
    public Pose But(params (string Bone, float Turn)[] changes)
    {
        var changed = new Pose(HipMove.X, HipMove.Y);
        foreach (var (bone, turn) in _turns.Select(known => (known.Key, known.Value)).Concat(changes))
            changed._turns[bone] = turn;
        return changed;
    }
}
