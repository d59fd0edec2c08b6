using System.Reflection;
using glib;

namespace Client.Tests;

/// <summary>Scripts, tables and templates find the client's types and members by the names in src/Client/ScriptNames.txt, private ones too.</summary>
public sealed class ScriptNameTests
{
    private const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    [Fact]
    public void Every_promised_name_exists()
    {
        string[] promises = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "ScriptNames.txt"));
        Assert.NotEmpty(promises);
        Assert.Empty(promises.SelectMany(BrokenBy));
    }

    /// <param name="promise">A type's full name, then a colon and the members, if any are promised.</param>
    private static IEnumerable<string> BrokenBy(string promise)
    {
        string[] parts = promise.Split(':');
        Type? type = typeof(GameMain).Assembly.GetType(parts[0]) ?? typeof(Hotfixer).Assembly.GetType(parts[0]);
        if (type is null)
            return [parts[0]];

        HashSet<string> known = [.. MembersOf(type)];
        return from member in parts[^1].Split(' ', StringSplitOptions.RemoveEmptyEntries)
               where parts.Length > 1 && !known.Contains(member)
               select $"{parts[0]}.{member}";
    }

    private static IEnumerable<string> MembersOf(Type type)
    {
        for (Type? declaring = type; declaring is not null; declaring = declaring.BaseType)
        {
            foreach (MemberInfo member in declaring.GetMembers(Declared))
                yield return member.Name;
        }
    }
}
