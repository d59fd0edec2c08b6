/*
 * Feeds well-formed files with senseless values to the loader and then lets frames pass, to show
 * that nothing hangs, overflows the stack or logs a stack trace. The first tests open a small
 * bundle, put its asset to work, step and finish with AssertNoStack, which tolerates plain
 * refusals. The others aim at depth and at text that cannot be encoded: long chains of assets or
 * dependencies, and half a surrogate pair.
 */
using Engine.Animation;
using Engine.Assets;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;

namespace Engine.Tests;

/// <summary>Well-formed but senseless files may be refused with a plain line, and must never hang, crash or log a stack.</summary>
public sealed class HostileFileTests : AssetTest
{
    /// <summary>
    /// The references fit the template below: 1 is the object itself, 2 the component under test
    /// and 3 the text beside it. A member may thus get an object of the wrong type or its own
    /// owner.
    /// </summary>
    private static readonly string[] Values =
    [
        "null", "[null]", "[7]", "[{}]", "-1", "2147483647", "1e30", "'NaN'", "'Infinity'", "{'ref': 1}", "{'ref': 2}", "{'ref': 3}",
        "['NaN', 1e30]", "[-1e30, 1e30, 'NaN']", "[1e30, 1e30, 1e30, 1e30]",
    ];

    [Fact]
    public void No_value_in_any_member_of_any_component_breaks_a_frame()
    {
        // Parent of each copy, so that components which draw under a canvas really take part in
        // the frame.
        Transform canvas = Make<Canvas>().Transform;
        foreach (Type type in typeof(Component).Assembly.GetExportedTypes().Where(type => type.IsSubclassOf(typeof(Component))))
        {
            foreach (AuthoredMember member in type.IsAbstract ? [] : AuthoredType.Of(type).Members)
            {
                foreach (string value in Values)
                {
                    // With three dollar signs only triple braces insert a value, and the single
                    // and double braces of the JSON stay as they are.
                    Bundle bundle = OpenOne("Panel", "template", $$$"""
                        {'format': 1, 'root': 1, 'objects': [{'id': 1, 'components': [
                          {'id': 3, 'type': 'Engine.UI.Text', 'fields': {'Content': 'ab'}},
                          {'id': 2, 'type': '{{{type}}}', 'fields': {'{{{member.Name}}}': {{{value}}} }}]}]}
                        """);
                    // The template must load whatever the value is: a bad field may be dropped,
                    // but not the whole object.
                    SceneObject copy = EngineObject.Copy(bundle.Load<SceneObject>("Panel")!, canvas);
                    Step();
                    EngineObject.DestroyNow(copy);
                    // The next round opens a bundle of the same name, so this one has to go first.
                    bundle.Unload(withObjects: true);
                    AssertNoStack($"{type.Name}.{member.Name} = {value}");
                }
            }
        }
    }

    [Theory]
    [InlineData("'Bones': null", 1)]
    [InlineData("'Bones': [7, null, {'Name': null}]", 1)]
    [InlineData("'Animations': [{'Name': 'idle', 'Length': 'NaN'}]", 1)]
    [InlineData("'Animations': [{'Name': 'idle', 'Length': 1}]", 1e30f)]
    public void A_senseless_skeleton_still_lets_frames_pass(string fields, float speed)
    {
        SkeletonGraphic figure = Make<SkeletonGraphic>(Make<Canvas>().Transform);
        figure.Data = OpenData<SkeletonData>("skeleton", fields);
        (figure.StartAnimation, figure.StartLoops, figure.TimeScale) = ("idle", true, speed);
        // Called after the data and the start values are set, so that the figure is built from
        // them.
        figure.Initialize(overwrite: true);

        Step(2);

        AssertNoStack(fields);
    }

    [Theory]
    [InlineData("'Length': 1, 'Tracks': [7, {'Keys': null, 'Path': null}], 'Events': [null]", 1)]
    [InlineData("'Length': 1", 1e30f)]
    public void A_senseless_clip_still_lets_frames_pass(string fields, float speed)
    {
        ClipPlayer player = Make<ClipPlayer>();
        player.Clips.Add(OpenData<Clip>("clip", $"'Loops': true, {fields}"));
        // The clip is found by its asset name, which OpenData sets to "Data".
        player["Data"]!.Speed = speed;
        player.Play("Data");

        Step(2);

        AssertNoStack(fields);
    }

    [Fact]
    public void An_endless_chain_of_assets_is_cut_off_before_the_stack_ends()
    {
        const int Links = 300;
        var writer = new BundleWriter("chain");
        for (int link = 0; link < Links; link++)
        {
            // Each link names the next by a bare name, which stays within this bundle. Link 299
            // names 300, which does not exist, but the limit is expected to strike before that.
            writer.AddFile($"{link}", "data", Json($$"""
                {'format': 1, 'type': '{{typeof(Table)}}', 'fields': {'Next': {'asset': '{{link + 1}}', 'kind': 'data'} } }
                """));
        }

        AssetOperation loading = Open(writer).LoadAsync<Table>("0");
        StepUntil(() => loading.IsDone);

        // The start of the chain survives: only the links beyond the limit are cut off.
        Assert.NotNull(((Table)loading.Asset!).Next);
        ExpectError("too many other assets");
    }

    [Fact]
    public void A_manifest_may_hold_a_chain_of_any_length()
    {
        // Entry i needs i + 1, and the last needs "200000", which has no entry of its own.
        // Counting that name, "0" has 200,000 dependencies. A walk that recursed once per link
        // could exhaust the stack.
        var manifest = new BundleManifest(Enumerable.Range(0, 200_000).Select(i => KeyValuePair.Create($"{i}", new[] { $"{i + 1}" })));

        Assert.Equal(200_000, manifest.AllDependencies("0").Length);
    }

    [Fact]
    public void Half_a_character_in_an_index_is_one_line()
    {
        // The verbatim string keeps the backslash, so the file holds the escape for a high
        // surrogate without its partner. That is valid JSON syntax but no valid text.
        Assert.Null(Bundle.FromBytes(WithIndex(@"{'format': 1, 'name': '\ud800', 'assets': []}"), Origin.Publisher));
        ExpectError("cannot be read as a bundle");
    }

    private static T OpenData<T>(string kind, string fields)
        where T : EngineObject =>
        OpenOne("Data", kind, $$"""{'format': 1, 'type': '{{typeof(T)}}', 'fields': { {{fields}} } }""").Load<T>("Data")!;

    private void AssertNoStack(string cause)
    {
        // Must run before the errors are taken, since it looks through the whole log. The cause
        // goes into the message because one test runs through very many combinations.
        Assert.True(Logged.All(entry => !entry.Text.Contains("   at ")), $"{cause}: {string.Join('\n', Logged)}");
        TakeErrors("ui/shop/");
    }
}
