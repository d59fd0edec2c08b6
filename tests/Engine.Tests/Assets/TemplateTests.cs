/*
 * Tests that templates, assets and scenes keep their values through copying and through a file,
 * and that faulty files cost only the faulty part. Author builds one panel with a value in nearly
 * every kind of member, and ShipScenes writes two scenes among the built-in files. Objects meant
 * for saving are made inside SceneObject.Authoring. The order in which hooks run is read from the
 * notes of Probe, and Take hands them over and empties them, so each check sees only what came
 * since the last.
 */
using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;

namespace Engine.Tests;

public sealed class TemplateTests : AssetTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_copy_has_every_authored_value_and_its_references_point_into_it(bool throughAFile)
    {
        Sample source = Author();
        if (throughAFile)
        {
            var writer = new BundleWriter("ui/shop");
            writer.Add("Panel", source.Owner);
            source = Open(writer).Load<SceneObject>("Panel")!.Get<Sample>()!;
            // Loading a template runs no hooks. Only copies of it come to life.
            Assert.Equal("", Probe.Take());
        }

        Sample copy = EngineObject.Copy(source);
        var button = (RectTransform)copy.Transform.Child(0);
        // Only the panel has notes: its child Ok is inactive, so its hooks do not run yet.
        Assert.Equal("Panel(Clone).created Panel(Clone).enabled", Probe.Take());
        // Zero and null differ from the defaults of Sample, 5 and "default", so they prove that
        // the values were carried over.
        Assert.Equal((0, ulong.MaxValue, null, DayOfWeek.Friday), (copy.Count, copy.Large, copy.Label, copy.Day));
        Assert.Equal((new Vector3(0.1f, -2, 1e-7f), new Color32(1, 2, 3, 4), new Cell(-1, 2, 3)), (copy.Offset, copy.Tint, copy.Cell));
        // The source had (1, 2) in Private. The marked field is kept, and the hidden one falls
        // back to 0.
        Assert.Equal((new LayerMask(0b10_0000_0010), new Span(3, 4), (1, 0)), (copy.Layers, copy.Span, copy.Private));
        // The first key has an infinite slope, which makes the curve hold its 2 until the key at
        // 1, so 0.9 still gives 2 and nothing on the way to 9.
        Assert.Equal((2f, Color.Red.WithAlpha(0.5f)), (copy.Curve!.Evaluate(0.9f), copy.Gradient!.Evaluate(0)));
        Assert.Equal((0, null, null), (copy.Unmarked, copy.Anything, copy.Callback));
        Assert.Equal([[1, 2], []], copy.Rows);
        // Arrays inside arrays must be copied too, or a change to the copy would reach the source.
        Assert.NotSame(source.Rows[0], copy.Rows[0]);

        Assert.Equal(("Ok", false, "UI", "Tag1"), (button.Name, button.Owner.Active, button.Owner.LayerName, button.Owner.Tag));
        // The panel is 400 wide, from -200 to 200. The anchors span its full width, so the button
        // is 400 + 40 = 440 wide and 0 + 40 = 40 high. Its pivot at 0.9 lies at -200 + 0.9 * 400 =
        // 160, and the anchored offset adds 0, -110 and 3.
        Assert.Equal((new Vector3(160, -110, 3), new Vector2(440, 40)), (button.LocalPosition, button.Size));
        // References within the tree lead to the copied counterparts, also where panel and button
        // point at each other.
        Assert.Equal((copy, button, false), (copy.Other!.Other, copy.Place, copy.Other.IsEnabled));
        var entry = (WeightedEntry)copy.Entries[0]!;
        Assert.Equal(("ok", button.Owner, 0.5f), (entry.Live, entry.Target, entry.Weight));
        Assert.Null(copy.Entries[1]);

        // The authored listener now calls the copied panel. The listener added in code would have
        // noted "code", but is not carried over.
        copy.Other.Pressed.Invoke();
        Assert.Equal("Panel(Clone):buy:True", Probe.Take());
    }

    [Fact]
    public void A_template_brings_its_mesh()
    {
        var writer = new BundleWriter("props");
        var mesh = new Mesh { Positions = [default, Vector3.UnitX, Vector3.One], Colors = [new(1, 2, 3)], Indices = [2, 1, 0] };
        writer.Add("Sail", mesh);
        using (SceneObject.Authoring())
        {
            // The mesh is entered in the writer under its own name, so the boat can refer to it.
            writer.Add("Boat", new SceneObject("Boat")).Add<MeshDrawer>().Mesh = mesh;
        }

        Mesh loaded = Open(writer).Load<SceneObject>("Boat")!.Get<MeshDrawer>()!.Mesh!;

        Assert.Equal(mesh.Positions, loaded.Positions);
        Assert.Equal(mesh.Colors, loaded.Colors);
        Assert.Equal(mesh.Indices, loaded.Indices);
    }

    [Fact]
    public void Every_component_of_the_engine_keeps_its_numbers_and_flags_through_a_file_and_a_copy()
    {
        using IDisposable authoring = SceneObject.Authoring();
        foreach (Type type in typeof(Component).Assembly.GetExportedTypes().Where(IsComponent))
        {
            Component source = new SceneObject().Add(type);
            AuthoredMember[] members = Array.FindAll(AuthoredType.Of(type).Members, member => member.Type.Type.IsPrimitive);
            // Moves each value away from its default, for example false to true or 1 to 1.25. A
            // member that got lost on the way would otherwise still compare equal.
            Array.ForEach(members, member => member.Set(source, Changed(member.Get(source)!)));
            var writer = new BundleWriter("ui/shop");
            writer.Add("One", source.Owner);
            Component copy = EngineObject.Copy(Open(writer).Load<SceneObject>("One")!).Get(type)!;

            // The expected values are read back from the source, so a member that keeps something
            // other than it was given is compared with what it kept. The text names type and
            // member for the failure message.
            Assert.Equal(members.Select(Values(source)), members.Select(Values(copy)));
        }

        static bool IsComponent(Type type) => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract;
        static object Changed(object value) =>
            value switch { bool flag => !flag, int whole => whole + 2, float x => x + 0.25f, _ => value };
        static Func<AuthoredMember, string> Values(Component owner) =>
            member => $"{owner.GetType().Name}.{member.Name} = {member.Get(owner)}";
    }

    [Fact]
    public void A_copy_has_its_parent_before_its_hooks_and_keeps_references_that_lead_outside()
    {
        Sample outside = Make<Sample>(name: "Outside");
        Watcher source = Make<Watcher>(name: "Row");
        (source.Watched, source.Transform.LocalPosition, outside.Transform.Position) = (outside, Vector3.UnitX, Vector3.UnitY);
        Watcher copy = EngineObject.Copy(source, outside.Transform);

        // The local position is kept, not the world position: (1, 0, 0) below a parent at (0, 1,
        // 0) gives (1, 1, 0). The watched object lies outside the copied tree, so the copy watches
        // the same one.
        Assert.Equal((outside, outside.Transform, new Vector3(1, 1, 0)), (copy.Watched, copy.ParentWhenCreated, copy.Transform.Position));
        // Copies a tree into a place inside itself. The result must hold just Outside and its row,
        // without taking in the copy being made.
        Assert.Equal(2, EngineObject.Copy(outside.Owner, copy.Transform).GetAllBelow<Transform>().Length);
    }

    [Fact]
    public void A_copied_asset_is_a_new_one_with_lists_of_its_own()
    {
        var table = new Table { Name = "Prices", Numbers = [1] };
        // A table that refers to itself must become a copy that refers to the copy.
        table.Next = table;
        Table copy = EngineObject.Copy(table);
        copy.Numbers.Add(2);

        Assert.Equal(("Prices(Clone)", copy, 1), (copy.Name, copy.Next, table.Numbers.Count));
        Assert.NotEqual(table.InstanceId, copy.InstanceId);
    }

    [Theory]
    [InlineData("'Count': 'five'", "Panel > Sample > Count: expected a whole number, found \"five\"")]
    [InlineData("'Count': 3000000000", "Count: expected a number that fits")]
    [InlineData("'Offset': [1, 2]", "Offset: expected 3 numbers")]
    [InlineData("'Day': 'Someday'", "Day: expected a DayOfWeek")]
    [InlineData("'_hidden': 1", "Panel > Sample: the member \"_hidden\" is unknown")]
    [InlineData("'Other': {'ref': 99}", "Other: nothing has the id 99")]
    [InlineData("'Other': {'ref': 1}", "Other: Panel (SceneObject) is no Sample")]
    [InlineData("'Entries': [{}, {'$type': 'System.IO.FileInfo'}]", "Entries > [1]: \"System.IO.FileInfo\" is no known Entry")]
    [InlineData("'Entries': [{'$type': 'Sample'}]", "is no known Entry")]
    [InlineData("'Picture': {'asset': 'art/icons/Coin', 'kind': 'sprite'}", "Picture: the sprite art/icons/Coin is in no loaded bundle")]
    [InlineData("'Pressed': [{'ref': 2, 'method': 'Whisper'}]", "has no public method Whisper")]
    [InlineData("'Pressed': [{'ref': 2, 'method': 'RunRoutine', 'args': ['Whisper', '']}]", "has no public method RunRoutine")]
    public void A_wrong_field_gives_one_line_with_its_place_and_the_rest_loads(string field, string line)
    {
        // The wrong field comes before Label, so "kept" shows that reading went on after the
        // error.
        Bundle bundle = OpenOne("Panel", "template", $$$"""
            {'format': 1, 'root': 1, 'objects': [
              {'id': 1, 'name': 'Panel', 'components': [{'id': 2, 'type': 'Sample', 'fields': { {{{field}}}, 'Label': 'kept'}}]}]}
            """);
        Sample loaded = bundle.Load<SceneObject>("Panel")!.Get<Sample>()!;

        // Count is 5 here because a refused value leaves the default in place, and no refused
        // listener may be added.
        Assert.Equal(("kept", 5, 0), (loaded.Label, loaded.Count, loaded.Pressed.AuthoredCount));
        Assert.StartsWith("ui/shop/Panel: ", ExpectError(line).Text);
    }

    [Theory]
    [InlineData("'components': [{'id': 3, 'type': 'Shop.Newer'}]", "Panel > Ok: \"Shop.Newer\" is no known Component")]
    [InlineData("'children': [1]", "Panel > Ok: the object 1 is missing, stands in two places")]
    [InlineData("'layer': 'Sky'", "Panel > Ok > layer: expected a layer")]
    [InlineData("'colour': 1", "Panel > Ok: the member \"colour\" is unknown")]
    public void A_wrong_object_gives_one_line_and_its_siblings_load(string member, string line)
    {
        // Ok stands between its parent and its sibling Cancel. With 'children': [1] it claims the
        // root as its child, which would close a circle.
        Bundle bundle = OpenOne("Panel", "template", $$$"""
            {'format': 1, 'root': 1, 'objects': [
              {'id': 1, 'name': 'Panel', 'children': [2, 4]}, {'id': 2, 'name': 'Ok', {{{member}}} }, {'id': 4, 'name': 'Cancel'}]}
            """);

        Assert.NotNull(bundle.Load<SceneObject>("Panel")!.Transform.FindChild("Cancel"));
        ExpectError(line);
    }

    [Theory]
    [InlineData("{'format': 2}", "format 2 is unknown")]
    [InlineData("{'format': 1,\n 'root' 1}", "line 2, byte 9")]
    [InlineData("{'format': 1, 'root': 7, 'objects': []}", "the object 7 is missing")]
    [InlineData("[]", "expected an object")]
    public void A_file_that_cannot_be_read_is_none(string json, string line)
    {
        Assert.Null(OpenOne("Panel", "template", json).Load<SceneObject>("Panel"));
        ExpectError("ui/shop/Panel: " + line);
    }

    [Fact]
    public void Writing_refuses_a_reference_that_no_file_could_resolve()
    {
        Sample panel = Author();
        // The table was never added to a writer, so it has no address that a file could name.
        panel.Other!.Table = new Table { Name = "Loose" };
        var writer = new BundleWriter("ui/shop");
        writer.Add("Panel", panel.Owner);

        // Adding the panel succeeds and writing fails, because references are looked up only then.
        // The message gives the path to the member at fault.
        var failure = Assert.Throws<UnsavedAssetException>(writer.ToBytes);
        Assert.StartsWith("ui/shop/Panel: Panel > Ok > Sample > Table: Loose", failure.Message);
    }

    [Fact]
    public void Loading_a_scene_replaces_all_but_kept_objects_inside_the_call()
    {
        ShipScenes();
        Make<Probe>(name: "old");
        Make<Probe>(Make<Transform>(), "kept").Owner.KeepAcrossScenes();
        Step();
        // Drops the notes from making the old objects, so that the check below starts with the
        // change of scene.
        Probe.Take();

        SceneLoader.Load("Nowhere");
        ExpectError("no scene \"Nowhere\"");
        SceneLoader.Load("Main");
        Step();

        // The old object is gone completely before the first new one is created, and the objects
        // follow in the order of the scene's roots. The first notes come last, and "kept" does not
        // appear because it is left alone.
        Assert.Equal("old.disabled old.destroying z.created z.enabled a.created a.enabled z.first a.first", Probe.Take());
        Assert.Equal(("Main", true), (new SceneObject().Scene!.Name, SceneLoader.FogOn));
        // Both are roots of the same scene, so references have to resolve across roots as well as
        // within one tree.
        Assert.Same(SceneObject.Find("a"), SceneObject.Find("z")!.Get<Sample>()!.Other!.Owner);
    }

    [Fact]
    public void An_added_scene_comes_in_a_later_frame_and_takes_over_when_the_first_goes()
    {
        ShipScenes();
        SceneLoader.Load("Main");
        Operation adding = SceneLoader.LoadAdded("Lobby");
        Assert.False(adding.IsDone);

        Step();
        Operation unloading = SceneLoader.Unload("Main");
        // Lobby becomes active as soon as Main is told to go, though the objects of Main remain
        // until the next frame.
        Assert.Equal((true, false, "Lobby"), (adding.IsDone, unloading.IsDone, SceneLoader.Active.Name));
        Assert.NotNull(SceneObject.Find("z"));

        Step();
        Assert.Equal(["hall"], SceneObject.FindAll<Probe>().Select(probe => probe.Name));
        Assert.True(unloading.IsDone);
    }

    private static void ShipScenes()
    {
        using IDisposable authoring = SceneObject.Authoring();
        Sample first = Make<Sample>(name: "z");
        first.Other = Make<Sample>(name: "a");
        var writer = new BundleWriter(BuiltIn.BundleName);
        // The two samples are separate roots, and z is listed before a, which fixes the order of
        // their hooks.
        writer.AddScene("Main", [first.Owner, first.Other.Owner], new SceneSettings { FogOn = true });
        writer.AddScene("Lobby", [Make<Sample>(name: "hall").Owner]);
        foreach ((string path, byte[] content) in writer.ToFiles())
            Ship(path, content);
    }

    private static Sample Author()
    {
        using IDisposable authoring = SceneObject.Authoring();
        Sample panel = Make<Sample>(name: "Panel");
        panel.Owner.Add<RectTransform>().SizeDelta = new(400, 300);
        Sample ok = Make<Sample>(panel.Transform, "Ok");
        // Taken before the RectTransform is added below, yet the copy is expected to hold the
        // RectTransform here.
        panel.Place = ok.Transform;
        RectTransform area = ok.Owner.Add<RectTransform>();
        (area.AnchorMin, area.AnchorMax, area.Pivot) = (new(0, 0.5f), new(1, 0.5f), new(0.9f, 0.5f));
        (area.SizeDelta, area.AnchoredPosition3D) = (new(40), new(0, -110, 3));
        (ok.Owner.Active, ok.Owner.LayerName, ok.Owner.Tag, ok.IsEnabled, ok.Other) = (false, "UI", "Tag1", false, panel);
        // The listener is stored as target, method name and arguments, which is what lets it be
        // written to a file.
        ok.Pressed.AddAuthored(new AuthoredListener(panel, nameof(Sample.Say), "buy", true));
        ok.Pressed.Add(() => Probe.Note("code"));

        (panel.Count, panel.Large, panel.Label, panel.Day, panel.Other) = (0, ulong.MaxValue, null, DayOfWeek.Friday, ok);
        (panel.Offset, panel.Tint, panel.Cell, panel.Layers) = (new(0.1f, -2, 1e-7f), new(1, 2, 3, 4), new(-1, 2, 3), new(0b10_0000_0010));
        panel.Curve = new Curve(new CurveKey(0, 2, 0, float.PositiveInfinity), new CurveKey(1, 9));
        panel.Gradient = new Gradient([new(0, Color.Red)], [new(0, 0.5f)]);
        (panel.Span, panel.Rows, panel.Private) = (new(3, 4), [[1, 2], []], (1, 2));
        (panel.Unmarked, panel.Anything, panel.Callback) = (1, "state", () => { });
        // The null keeps its place in the list, so a reader must not skip it.
        panel.Entries = [new WeightedEntry { Live = "ok", Target = ok.Owner, Weight = 0.5f }, null];
        return panel;
    }

    private sealed class Watcher : Component
    {
        public Sample? Watched;

        public Transform? ParentWhenCreated { get; private set; }

        /// <summary>
        /// Runs while the copy is being made, so it records a parent only if the parent was set
        /// before the hooks.
        /// </summary>
        public override void Created() => ParentWhenCreated = Transform.Parent;
    }
}
