/// <summary>A line in the list of a floor's goals.</summary>
public sealed class GoalPart : Part
{
    public required Text title, count, countReached;
    public required SceneObject tick;

    public void Show(FloorGoal goal)
    {
        bool isReached = goal.Done == goal.things.Length;
        string tally = $"{goal.Done}/{goal.things.Length}";
        title.Content = Localized.Of(goal.title);
        // The tally goes to one of the two texts and the other is emptied: 2 of 3 fills the first,
        // 3 of 3 the second.
        count.Content = isReached ? "" : tally;
        countReached.Content = isReached ? tally : "";
        tick.Active = isReached;
    }
}
