/// <summary>An animation that follows another in a <see cref="DynamicSpineConfig"/>.</summary>
public sealed class SpineAnimationNode
{
    public string name = "";
    public bool isLoop;
}
