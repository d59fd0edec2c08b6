/*
 * Swaps the data of one skeleton and plays motions on it by name; a motion that does not repeat is
 * followed by a looping idle.
 */
using Engine.Skeletons;

/// <summary>Changes the figure of a skeleton and plays its motions.</summary>
public sealed class SkeletonsDemo : ScriptComponent
{
    public SkeletonGraphic Skeleton = null!;
    public SkeletonData[] Cast = [];
    public bool Repeats;

    public int Chosen
    {
        get;
        set
        {
            field = value;
            Skeleton.Data = Cast[value];
            // New data alone is not enough: the skeleton is initialized again, overwriting what
            // the former figure had set up.
            Skeleton.Initialize(overwrite: true);
        }
    }

    public void Play(string motion)
    {
        Skeleton.Player!.Set(0, motion, Repeats);
        if (!Repeats)
            Skeleton.Player.Queue(0, "idle", loop: true);
    }
}
