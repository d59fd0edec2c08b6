/// <summary>A line in the list of a floor's goals.</summary>
public sealed class GoalPart : Part
{
    public required Text title, count, countReached;
    public required SceneObject tick;

    public void Show(FloorGoal goal)
    {
        bool isReached = goal.Done == goal.things.Length;
        Text shown = isReached ? countReached : count;
        title.Content = Words.Of(goal.title);
        count.Content = "";
        countReached.Content = "";
        shown.Content = $"{goal.Done}/{goal.things.Length}";
        tick.Active = isReached;
    }
}
