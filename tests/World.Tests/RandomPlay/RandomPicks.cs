namespace World.Tests;

/// <summary>Random choices among things.</summary>
internal static class RandomPicks
{
    public static T Pick<T>(this Random random, IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    /// <summary>In a random order, in which an item tends to come as much sooner as it is heavier.</summary>
    public static IEnumerable<T> Shuffled<T>(this Random random, IEnumerable<T> items, Func<T, double> weight) =>
        items.OrderBy(item => -Math.Log(1 - random.NextDouble()) / weight(item));
}
