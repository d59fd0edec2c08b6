/*
 * Builds faulty content with the packer and checks that the build stops with a useful report. Each
 * test hands its content to Pack, which stores it in a static field; the packer then finds the
 * marked method Add and runs it. The constructor first writes a small sheet of effects, so that
 * the skill timelines can fail for the reason under test and not for want of a picture. Single
 * mistakes are checked by reason and line, several at once by the text of the whole report.
 */
using Engine.Scene;
using Velquin.Content.Dungeon;
using Velquin.Content.Gallery;
using Velquin.Content.Skills;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Authoring;
using Velquin.Server;
using Velquin.Testing;

namespace Velquin.Content.Tests;

/// <summary>Mistakes in the content fail the build, with their reason and the line that made them, not that of a helper.</summary>
public sealed class MistakeTests : EngineTest
{
    /// <summary>
    /// The only sheet and the only sprite in it. The table misspells them as "papr" and "leav" to
    /// provoke the errors about unknown names.
    /// </summary>
    private const string Sheet = "paper", Star = "leaf";

    /// <summary>
    /// The way from a test to Add, which takes no arguments. Tests of one class run one after
    /// another in xUnit, so they do not overwrite each other's content.
    /// </summary>
    private static Action _content = () => { };

    public MistakeTests()
    {
        string folder = Path.Combine(TempFolder, "Art/Effects/Paper");
        Directory.CreateDirectory(folder);
        // The group's id becomes the name under which a timeline asks for the sprite, so it has to
        // be Star.
        File.WriteAllText(Path.Combine(folder, $"{Sheet}.svg"), $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32" data-rig="effect">
              <g id="{Star}" data-pivot="4 4"><rect width="8" height="8"/></g>
            </svg>
            """);
    }

    /// <summary>
    /// Each reason must stand on the same line as the call that earns it, since the test searches
    /// the reported line for it. Breaking an entry over two lines would fail the test even with a
    /// correct report. The timelines are complete but for one point each; the last of them names an
    /// existing sheet and sprite, so only the missing row is left to complain about.
    /// </summary>
    public static TheoryData<string, Action> Mistakes => new()
    {
        { "stands between two cells", () => _ = new Floor(1, 1, ". .\n. .") },
        { "no ground '?'", () => _ = new Floor(1, 1, ". ?") },
        { "'a' is in the picture twice", () => _ = new Floor(1, 1, "a . a") },
        { "no place 'b'", () => new Floor(1, 1, ". a").Lamp('b') },
        { "nothing stands on the place 'a'", () => new Floor(1, 1, ". a").Pack() },
        { "no text \"Nowhere\"", () => new Floor(1, 1, ". a").Signpost('a', "Nowhere") },
        { "no straight line", () => new Floor(1, 1, "a ~ ~\n ~ ~ b").Raft('a', 'b') },
        { "a raft needs", () => new Floor(1, 1, ". R ~ r .\n .").Raft('R', 'r') },
        { "no monster has the initial 'X'", () => new Floor(1, 1, ". a").Monster('a', Figure.Tiger, "T.X", level: 1) },
        { "a millstone needs", () => new Floor(1, 1, ". M : P .").Millstone('M', 'P') },

        { "no Sprite \"Dungeon/Things/bel\"", () => AddLook(look => look.Body.Piece("Things/bel")) },
        { "a name of its own", () => AddLook(look => look.On(Cue.Touched, clip => clip.Turn(SecondBell(look)))) },

        { "no sheet of effects \"papr\"", () => new SkillTimeline(Skill.Undertow, "papr").Hits(0, Star).Ends(1) },
        { "no sprite \"leav\"", () => new SkillTimeline(Skill.Undertow, Sheet).Hits(0, "leav").Ends(1) },
        { "90 per cent", () => new SkillTimeline(Skill.Undertow, Sheet).Hits(0, Star, percent: 90).Ends(1) },
        { "does not run back", () => new SkillTimeline(Skill.Undertow, Sheet).RunsUp(until: 0.2f).Ends(1) },
        { "no row of SKILL_CONF \"100012\"", () => new SkillTimeline(Skill.Undertow, Sheet).Hits(0, Star).Ends(1) },

        { "no text \"Tally.Titel\"", () => Catalog.AddTemplate("Windows/Tally/Window", page => page.Paragraph("Title", "@Tally.Titel")) },
        { "no asset \"ArtRes/Icons/abakus\"", () => Sprites.IconPath("abakus") },
        { "asks for a shader", () => Patterns.NewMaterial("Ripple", "UI/Riple") },
        { "Stray (RectTransform) lies outside", () => Catalog.AddTemplate("Windows/Tally/Window", ReferToAStray) },
    };

    /// <summary>
    /// An Action cannot be serialized, so the rows are not listed one by one during discovery but
    /// are read when the test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Mistakes), DisableDiscoveryEnumeration = true)]
    public void A_mistake_is_told_with_its_reason_and_its_line(string reason, Action content)
    {
        ContentException mistake = Pack(content);

        Assert.Contains(reason, mistake.Message);
        // Finding the reason here proves that the reported place is the table entry and not a
        // helper such as AddLook, whose lines do not hold it. The quotes are escaped as they are
        // in the source.
        Assert.Contains(reason.Replace("\"", "\\\""), File.ReadAllLines(mistake.File!)[mistake.Line - 1]);
    }

    [Fact]
    public void All_that_is_missing_is_told_at_once()
    {
        // Three separate faults: two missing texts, one name being the start of the other, and a
        // missing icon. The build must not stop at the first.
        string report = Pack(() =>
        {
            Require.Text("Tally.Title");
            Require.Text("Tally.Title.Long");
            Catalog.AddTemplate("Windows/Tally/Window", page => page.Icon("Icon", "abacus"));
        }).ToString();

        // Counts the different report lines that name a place in this class's source, so a line
        // printed twice does not make up for a missing one.
        Assert.Equal(3, report.Split('\n').Distinct().Count(line => line.Contains($"{nameof(MistakeTests)}.cs(")));
    }

    [Fact]
    public void A_marked_method_of_another_form_is_told_with_the_right_one()
    {
        // The content itself is empty, so the complaints can only come from the marked methods of
        // Misfits.
        string report = Pack(() => { }, typeof(Misfits)).ToString();

        Assert.Contains("WithoutPage must be static, take (RectTransform)", report);
        Assert.Contains("OfAnObject must be static, take (RectTransform)", report);
    }

    /// <summary>
    /// NewScreen makes an object outside the page, so the template would hold a reference to
    /// something that is not packed with it.
    /// </summary>
    private static void ReferToAStray(Component page) => page.Add<IlBehaviourAdapter>().RefDic!.Add("label", Catalog.NewScreen("Stray"));

    private static void AddLook(Action<Look> build) => Catalog.AddTemplate("Dungeon/Test/thing", root => build(new Look(root, "thing")));

    /// <summary>
    /// Gives two children the same name and returns the second, which a clip could not tell from
    /// the first by name.
    /// </summary>
    private static Component SecondBell(Look look) => new[] { look.Body.EmptyChild("Bell"), look.Body.EmptyChild("Bell") }[1];

    /// <summary>
    /// Packs this class, Texts and any further types, and hands back the error. A build that
    /// succeeds fails the test here, before the caller looks at the message.
    /// </summary>
    private ContentException Pack(Action content, params Type[] more)
    {
        _content = content;
        var packer = new Packer(TempFolder, Path.Combine(TempFolder, "Cache"), "Desk");
        return Assert.Throws<ContentException>(() => packer.Pack([typeof(MistakeTests), typeof(Texts), .. more]));
    }

    [Assets]
    private static void Add() => _content();

    /// <summary>
    /// Both methods carry the mark but miss the required form in different ways: the first is
    /// static without a parameter, the second has the parameter but needs an instance.
    /// </summary>
    private sealed class Misfits
    {
        [Template("Windows/Tally/First")]
        private static void WithoutPage() { }

        [Template("Windows/Tally/Second")]
        private void OfAnObject(RectTransform page) { }
    }
}
