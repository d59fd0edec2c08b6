/// <summary>Brings back what has switched itself off, and lets a gust blow.</summary>
public sealed class SmallMotionsDemo : ScriptComponent
{
    public SceneObject[] Passing = [];
    public BackgroundRotate Sky = null!;

    public void Gust() => Sky.RotateClound(startFrame: 0, endFrame: 60, averageSpeed: 8, delayFrame: 0);

    public void ShowAgain()
    {
        foreach (SceneObject thing in Passing)
        {
            thing.Active = false;
            thing.Active = true;
        }
    }
}
