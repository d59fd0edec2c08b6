/*
 * Runs the same random operations on a RepeatedField and a List, and on a MapField and an
 * OrderedDictionary, and compares result and contents after each step. An operation is written
 * once against the shared interface, so both sides get the same arguments, and Outcome turns it
 * into something comparable. The seeds are fixed, so a failure recurs at the same step. Two
 * smaller tests cover null elements and the order of the number tuples.
 */
using System.Collections;

namespace Protocol.Tests;

/// <summary>Our collections against the library's, step by step.</summary>
public sealed class CollectionTests
{
    [Fact]
    public void A_list_behaves_like_the_librarys()
    {
        RepeatedField<int> ours = [];
        List<int> theirs = [];
        var random = new Random(1);
        for (int step = 0; step < 3000; step++)
        {
            // The upper bound of Next is exclusive, so the index runs from -1 to Count + 1 and
            // refused positions at both ends are tried too.
            int value = random.Next(20), index = random.Next(-1, theirs.Count + 2);
            Func<IList<int>, object?> operation = random.Next(100) switch
            {
                < 30 => list => ((IList)list).Add(value),
                < 50 => list => Done(() => list.Insert(index, value)),
                < 60 => list => Done(() => list.RemoveAt(index)),
                < 70 => list => list.Remove(value),
                < 80 => list => list[index] = value,
                < 90 => list => list[index],
                < 99 => list => list.IndexOf(value),
                _ => list => Done(list.Clear),
            };
            Assert.Equal(Outcome(() => operation(theirs)), Outcome(() => operation(ours)));
            Assert.Equal(theirs, ours.ToList());
        }

        // The source is the list that grows, so the copy must stop at the old count.
        ours.AddRange(ours);
        Assert.Equal([.. theirs, .. theirs], ours.AsSpan());
    }

    [Theory]
    [InlineData(6)]
    [InlineData(300)]
    public void A_map_behaves_like_the_librarys_ordered_one(int keyCount)
    {
        MapField<ulong, int> ours = [];
        OrderedDictionary<ulong, int> theirs = [];
        var random = new Random(2);
        for (int step = 0; step < 3000; step++)
        {
            // The shift leaves the low 24 bits of each key zero, so a hash that looked at those
            // alone would make all keys collide.
            ulong key = (ulong)random.Next(keyCount) << 24;
            int value = step;
            Func<IDictionary<ulong, int>, object?> operation = random.Next(500) switch
            {
                < 150 => map => map[key] = value,
                < 250 => map => Done(() => map.Add(key, value)),
                < 350 => map => map.Remove(key),
                < 420 => map => map[key],
                < 499 => map => ((IDictionary)map)[key],
                _ => map => Done(map.Clear),
            };
            Assert.Equal(Outcome(() => operation(theirs)), Outcome(() => operation(ours)));
            Assert.Equal(theirs.ToList(), ours.ToList());
        }
    }

    [Fact]
    public void Null_is_refused_at_once()
    {
        RepeatedField<string> list = ["a"];
        var map = new MapField<string, string>();
        Action[] attempts =
            [() => list.Add(null!), () => list.Insert(0, null!), () => list[0] = null!, () => map["a"] = null!, () => map[null!] = "a"];

        Assert.All(attempts, attempt => Assert.Throws<ArgumentNullException>(attempt));
        // A refused call must leave no trace behind.
        Assert.Equal(["a"], list);
        Assert.Empty(map);
    }

    [Fact]
    public void Tuples_sort_by_each_number_in_turn()
    {
        // Subtracting would give the wrong sign here, as MinValue - MaxValue wraps around to 1.
        Assert.Equal(-1, Vector2Long.SortAscending(new() { v1 = long.MinValue, v2 = 9 }, new() { v1 = long.MaxValue }));
        Assert.Equal(1, Vector3Long.SortAscending(new() { v3 = 5 }, new() { v3 = 2 }));
        Assert.Equal(-1, Vector4Long.SortAscending(new() { v4 = 9 }, new() { v3 = 1 }));
        Assert.Equal(1, Vector5Long.SortAscending(new() { v5 = 1 }, default));
    }

    private static object? Done(Action action)
    {
        action();
        return null;
    }

    /// <summary>
    /// An exception counts by its type alone, so its message may differ between the two sides.
    /// </summary>
    private static object? Outcome(Func<object?> operation)
    {
        object? result = null;
        return Record.Exception(() => result = operation())?.GetType() ?? result;
    }
}
