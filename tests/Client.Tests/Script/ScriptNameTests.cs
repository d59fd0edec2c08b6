/*
 * Checks each line of ScriptNames.txt against the client's assemblies by reflection. Both tests
 * send the lines through Read, which splits one into a type name and its members with their
 * overload counts. MissingFrom compares the names with what the type and its base types declare,
 * while ChangedOverloads compares the counts with the DelegateBridge fields that SlotsOf finds.
 * Problems come back as texts, so an empty result is a pass.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using glib;

namespace Client.Tests;

/// <summary>
/// Scripts, tables and templates find the client's types and members by the names in src/Client/ScriptNames.txt, private ones too.
/// There "Play(2)" is a method with two overloads, and "ctor" stands for the constructors.
/// </summary>
public sealed class ScriptNameTests
{
    private const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly string[] Promises = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "ScriptNames.txt"));

    [Fact]
    public void Every_promised_name_exists()
    {
        Assert.NotEmpty(Promises);
        Assert.Empty(Promises.SelectMany(MissingFrom));
    }

    [Fact]
    public void Promised_methods_and_constructors_keep_their_overloads()
    {
        string changes = string.Join("\n", Promises.SelectMany(ChangedOverloads));
        Assert.True(changes == "", $"""
            Scripts replace an overload by its number, and these have changed:
            {changes}
            Give a helper method a name of its own, and mark a helper constructor [EditorOnlyMethod].
            Only an overload that is meant for scripts changes ScriptNames.txt.
            """);
    }

    private static IEnumerable<string> MissingFrom(string promise)
    {
        (string typeName, Dictionary<string, int> members) = Read(promise);
        if (FindType(typeName) is not { } type)
            return [typeName];

        // Reflection names a constructor ".ctor", so the promised word "ctor" has to be added by
        // hand.
        HashSet<string> known = [.. MembersOf(type), "ctor"];
        return members.Keys.Where(member => !known.Contains(member)).Select(member => $"{typeName}.{member}");
    }

    private static IEnumerable<string> ChangedOverloads(string promise)
    {
        (string typeName, Dictionary<string, int> members) = Read(promise);
        // A line that is silent about constructors still promises no more than one replaceable
        // constructor, so a second one is reported.
        members.TryAdd("ctor", 1);
        // Cutting off the number puts "Play_1" into the same group as "Play". An unknown type has
        // no slots, so its members count as one each.
        ILookup<string, string> slots = SlotsOf(FindType(typeName)).ToLookup(slot => Regex.Replace(slot, @"_\d+$", ""));
        return from member in members
               let count = Math.Max(1, slots[member.Key].Count())
               where count != member.Value
               select $"{typeName}: {member.Key}({count}) instead of {member.Key}({member.Value})";
    }

    /// <param name="promise">A type's full name, then a colon and the members, if any are promised.</param>
    private static (string Type, Dictionary<string, int> Members) Read(string promise)
    {
        string[] parts = promise.Split(": ");
        IEnumerable<string[]> members = parts.Skip(1).SelectMany(list => list.Split(' ')).Select(member => member.Split('(', ')'));
        // "Play(2)" splits into "Play", "2" and an empty rest and counts 2, while "Play" stays
        // whole and counts 1. A name that stands twice in a line makes ToDictionary throw.
        return (parts[0], members.ToDictionary(member => member[0], member => member.Length > 1 ? int.Parse(member[1]) : 1));
    }

    private static Type? FindType(string name) => typeof(GameMain).Assembly.GetType(name) ?? typeof(Hotfixer).Assembly.GetType(name);

    private static IEnumerable<string> MembersOf(Type type)
    {
        // Reflection hides the private members of a base class from the derived one, so each class
        // is asked for its own.
        for (Type? declaring = type; declaring is not null; declaring = declaring.BaseType)
        {
            foreach (MemberInfo member in declaring.GetMembers(Declared))
                yield return member.Name;
        }
    }

    /// <summary>The class's replaceable methods and constructors, overloads with their numbers.</summary>
    private static IEnumerable<string> SlotsOf(Type? type) =>
        from home in new[] { type, type?.GetNestedType("__Hotfix", BindingFlags.NonPublic) }
        where home is not null
        from field in home.GetFields(Declared)
        where field.FieldType == typeof(DelegateBridge)
        select field.Name.Split("__Hotfix_")[^1];
}
