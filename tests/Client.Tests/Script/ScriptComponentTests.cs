/*
 * Checks how script objects live inside scene objects by means of their adapter: creation, filling
 * of fields, calls, delayed calls and the clearing at the end. The constructor loads the Sample
 * plugin first, because the script types exist only after that. CounterBundle authors a template
 * and OpenCounter makes a live copy of it, while other tests ship the same bundle and load it by
 * path. Scripts report through the log, and Moments shows only what came after the plugin's own
 * start.
 */
using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Scene;
using Engine.UI;
using static ILBAUtils;

namespace Client.Tests;

public sealed class ScriptComponentTests : ModuleTest
{
    /// <summary>
    /// The asset path is the bundle's name in other letter case, followed by the name under which
    /// CounterBundle adds the template.
    /// </summary>
    private const string Samples = "ui/samples", CounterPath = "Ui/Samples/Counter";

    private readonly int _toldAtStart;

    public ScriptComponentTests()
    {
        StartUp();
        Finish(Plugins.LoadPlugin("Sample"));
        // The modules report their own start too, so the count is taken after loading and Moments
        // skips that many entries.
        _toldAtStart = Told.Length;
    }

    private string[] Moments => Told[_toldAtStart..];

    [Fact]
    public void A_script_drives_a_template_from_a_bundle_through_its_whole_life()
    {
        IlBehaviourAdapter host = OpenCounter();
        object script = host.ILInstance!;
        Step();
        // The click runs through the listener stored in the bundle, which calls "Count" on the
        // adapter, and the adapter passes it to the script.
        host.GetBelow<Button>()!.Clicked.Invoke();

        Assert.Equal("1 clicks", host.GetBelow<Text>()!.Content);
        Assert.Same(script, Field(Field(script, "partner")!, "counter"));
        Assert.Same(host.Owner, ILBA_GetSceneObject(script));

        // The new name appears in the last report, so the script can still reach its scene object
        // while it is being destroyed.
        host.Owner.Name = "Window";
        EngineObject.DestroyNow(host.Owner);
        Assert.Equal(["created beside Side", "enabled", "spins at 7", "started", "listened", "disabled", "Window destroyed"], Moments);
        Assert.Null(ILBA_GetAdapter(script));
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void The_end_empties_fields_and_clears_what_the_flags_and_the_script_ask_for(bool buttons, bool collections)
    {
        IlBehaviourAdapter host = OpenCounter();
        object script = host.ILInstance!;
        // Button and list are fetched beforehand, because the script's fields are null after the
        // end and could no longer lead to them.
        var (button, clicks, watched) = (host.GetBelow<Button>()!, (IList)Field(script, "clicks")!, new Dictionary<int, int> { [1] = 1 });
        button.Clicked.Invoke();
        ILBA_SetAdapterGcFlag(script, buttons, collections);
        ILBA_WatchCollectionOnDestroy(script, watched);

        // Only the adapter is destroyed, so the button lives on and its listeners can still be
        // counted. The watched dictionary is emptied whatever the flags say.
        EngineObject.DestroyNow(host);

        Assert.Equal((buttons, collections), (button.Clicked.CodeCount == 0, clicks.Count == 0));
        Assert.Empty(watched);
        Assert.All(Domain.Fields(script.GetType(), inherited: true), field => Assert.Null(field.GetValue(script)));
    }

    [Fact]
    public void Delayed_calls_come_when_due_and_die_with_the_object()
    {
        IlBehaviourAdapter host = OpenCounter();
        Text label = host.GetBelow<Text>()!;
        // A delay of 0 frames means at once: the label has changed without a step.
        host.NextXFrameCall(0, "Count");
        Assert.Equal("1 clicks", label.Content);

        host.DelayCallIlMethod(0.5f, "Count");
        host.DelayCallIlMethod(1, "Fail");
        Pass(0.4);
        Assert.Equal("1 clicks", label.Content);
        Pass(0.2);
        Assert.Equal("2 clicks", label.Content);
        // "Fail" is due at 1 second and the object goes at 0.6. The time passed below reaches 1.6,
        // so a call that outlived its object would have come by then.
        EngineObject.Destroy(host.Owner);
        Pass(1);
    }

    [Fact]
    public void A_load_by_path_hands_out_the_script_even_of_an_inactive_template()
    {
        BundleTest.ShipBundle(Samples, CounterBundle(active: false));
        IlBehaviourAdapter? host = null;
        ObjectUtils.LoadGameAssetsForAdapter(CounterPath, (_, _, adapter) => host = (IlBehaviourAdapter?)adapter, false);
        StepUntil(() => host is not null);

        // The adapter is handed out with its script made and its fields filled although the object
        // never woke, so none of the script's reports has come.
        Assert.Same(host!.GetBelow<Text>(inactive: true), Field(host!.ILInstance!, "label"));
        Assert.Empty(Moments);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_row_has_its_script_in_the_callback_and_leaves_nothing_behind(bool isTemplateShown, bool isPageShown)
    {
        var page = new SceneObject("Page") { Active = isPageShown };
        IlBehaviourAdapter template = Host(new SceneObject("Row") { Active = false }, "Partner");
        template.Transform.SetParent(page.Transform);
        template.Owner.Active = isTemplateShown;
        List<object?> scripts = [];
        List<IlBehaviourAdapter> rows = [];

        // Three ways of copying are tried: a single copy, a row in a list and a row in an array.
        // In each the script has to exist when the callback runs, even where a hidden page or
        // template keeps the copy from waking.
        ObjectUtils.InstantiateObjectScriptAndSetToRaw(template.Owner, row => scripts.Add(row.ILInstance));
        ObjectUtils.DuplicateItem(ref rows, template.Owner, 0, row => scripts.Add(row.ILInstance));
        ObjectUtils.DuplicateComponentToArray<IlBehaviourAdapter>(
            out _, 1, template.Owner, "Row", (_, row) => scripts.Add(row!.ILInstance));
        Assert.All(scripts, Assert.NotNull);

        EngineObject.DestroyNow(page);
        // The copies were placed under the page, so its end has to release their scripts as well.
        Assert.All(scripts, script => Assert.Null(ILBA_GetAdapter(script)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_load_that_is_bound_to_a_script_ends_with_the_scripts_object(bool closes)
    {
        BundleTest.ShipBundle(Samples, CounterBundle());
        IlBehaviourAdapter host = OpenCounter();
        bool isDelivered = false;
        IAssetLoadStub stub =
            ObjectUtils.LoadGameAssetsTemplate(CounterPath, (_, _) => isDelivered = true, false)!.SetHostObject(host.ILInstance);
        // The request is fetched before the load ends, so that its references can be counted
        // afterwards. Closing gives no delivery and 0 references, otherwise there is one of each;
        // the wait ends in both cases.
        GameAssetRequest request = stub.AssetRequest!;
        if (closes)
            EngineObject.DestroyNow(host.Owner);
        Finish(stub.WaitForComplete());

        Assert.Equal(closes ? (false, 0) : (true, 1), (isDelivered, request.ReferencedCount));
    }

    [Fact]
    public void A_failure_in_a_script_is_logged_with_file_and_line()
    {
        OpenCounter().NextFrameCall("Fail");
        Step();
        Assert.Contains("Counter.cs:line 29", ExpectError("the counter broke").Text);
    }

    [Fact]
    public void A_reference_that_does_not_fit_its_field_is_reported_and_the_rest_works()
    {
        var owner = new SceneObject("Odd") { Active = false };
        IlBehaviourAdapter host = Host(owner, "Counter");
        // The field holds a list and gets a scene object. The reference is added while the owner
        // is inactive, so the mismatch comes up when the script is set up, and the script is
        // enabled all the same.
        host.RefDic!.Add("clicks", owner);
        owner.Active = true;

        ExpectError("Counter.clicks is a List");
        Assert.Contains("enabled", Moments);
    }

    [Fact]
    public void A_plain_script_class_can_be_added_by_code()
    {
        var owner = new SceneObject();
        Type partner = Domain.FindType("Partner")!;
        object script = ComponentAdapter.AddComponent(owner, partner);
        Step(2);

        Assert.Same(script, ComponentAdapter.GetComponent(owner, partner));
        Assert.Equal(["partner frame", "partner frame"], Moments);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_image_fades_into_another(bool setInactive)
    {
        var (old, fresh) = (Make<Image>(), Make<Image>());
        fresh.Owner.Active = false;
        ILBA_PlayDefaultImageSwitchAnimation(old.Owner, fresh.Owner, 0.5f, setInactive);
        // The new image is shown at once but fully transparent, so nothing flashes before the fade
        // begins.
        Assert.Equal((true, 0f), (fresh.Owner.Active, fresh.Color.A));

        Pass(0.6);
        Assert.Equal((0f, 1f, !setInactive), (old.Color.A, fresh.Color.A, old.Owner.Active));
    }

    [Fact]
    public void The_leak_detector_numbers_what_is_still_alive_except_icons()
    {
        // Everything is still alive when detection ends, so Root gets number 1 and Child number 2.
        // HeroIcon is left out of the numbering, which explains 3 watched and 2 leaking.
        Transform root = new SceneObject("Root").Transform;
        Make<Transform>(root, "HeroIcon");
        Make<Transform>(root, "Child");
        ComponentLeakDetector.AddSceneObjectWatching(root.Owner);
        ComponentLeakDetector.EndLeakDetect();

        ExpectError("Start Detect:Root");
        ExpectError("LeakObj: 1.Root@");
        ExpectError("LeakObj: 2.Root/Child@Engine.Scene.Transform");
        ExpectError("Total Watching Count:3, Total Leak Script Count:2");
    }

    /// <summary>
    /// GetField finds only public fields, and a misspelt name ends in a null reference here.
    /// </summary>
    private static object? Field(object script, string name) => script.GetType().GetField(name)!.GetValue(script);

    /// <summary>
    /// In these tests the owner is inactive or under authoring when it comes here, so the class
    /// name is set before the script's life begins.
    /// </summary>
    private static IlBehaviourAdapter Host(SceneObject owner, string scriptClass)
    {
        IlBehaviourAdapter host = owner.Add<IlBehaviourAdapter>();
        host.BehaviourClass = scriptClass;
        return host;
    }

    /// <summary>
    /// The bundle is read straight from memory and nothing is shipped. The loaded template is
    /// copied, and only the copy is used.
    /// </summary>
    private static IlBehaviourAdapter OpenCounter() =>
        EngineObject.Copy(Bundle.FromBytes(CounterBundle(), Origin.Publisher)!.Load<SceneObject>("Counter")!).Get<IlBehaviourAdapter>()!;

    private static byte[] CounterBundle(bool active = true)
    {
        var writer = new BundleWriter(Samples);
        // The template is put together and added to the writer under authoring, as content to be
        // stored and not as a running object.
        using (SceneObject.Authoring())
        {
            IlBehaviourAdapter counter = Host(new SceneObject("Counter") { Active = active }, "Counter");
            IlBehaviourAdapter partner = Host(Make<Transform>(counter.Transform, "Side").Owner, "Partner");
            Button button = Make<Button>(counter.Transform);
            button.Clicked.AddAuthored(new AuthoredListener(counter, nameof(counter.CallInstanceMethod0), "Count"));
            counter.RefDic!.Add("label", Make<Text>(counter.Transform));
            counter.RefDic.Add("button", button.Owner);
            counter.RefDic.Add("partner", partner);
            // The key "partner" is added a second time with an object that does not fit, so RefDic
            // has to accept duplicates. The field still ends up with the Partner script.
            counter.RefDic.Add("partner", button);
            partner.RefDic!.Add("counter", counter);
            Component spinner = partner.Owner.Add(Domain.FindType("Spinner")!);
            // The value set here has to survive the bundle: the copy reports "spins at 7".
            spinner.GetType().GetField("Speed")!.SetValue(spinner, 7);
            writer.Add("Counter", counter.Owner);
        }

        return writer.ToBytes();
    }
}
