using Engine.Graphics;
using Engine.Tweening;
using Velquin.Content.Cuts;
using Velquin.Content.Figures;

namespace Velquin.Content.Battle;

/// <summary>
/// What lasts on a warrior while a buff or a shield does. Each is measured from the attach point that the table of buffs names.
/// </summary>
internal static class StateEffects
{
    private const string Sheet = "states";

    /// <summary>Seconds of coming and of going, and of one pass of the loop between. All movements of a loop fit into it evenly.</summary>
    private const float Change = 0.2f, Pass = 2.4f;

    /// <summary>From the beginning of an entrance until the figure is lowered, at the engine's speed.</summary>
    private const float EntranceWaits = 0.32f;

    /// <summary>Adds a piece that is there for the whole of the state.</summary>
    private delegate Piece Lasting(string picture, float x = 0, float y = 0, float size = 1, Opening opening = Opening.Pop);

    [Assets]
    private static void AddAll()
    {
        Add("stun", piece =>
        {
            piece("stun-ring", 12, 26, 1.05f).Beats(6, 1.2f);
            for (int star = 0; star < 3; star++)
                piece("star", 12, 26, 1.1f).Circles(58, 16, 1.2f, star / 3f).Beats(16, 0.6f);
        });
        Add("freeze", piece => piece("ice", 2, 0, 0.92f, Opening.Rise).Stretched(1.08f, 1),
            loop: cut => cut.Add("spark", 0.6f, 1.2f, -34, -170, 1.4f).Opens(Opening.Pop).Spins(90).Fades(),
            leaving: cut => cut.Scatter("shard", 8, at: 0, 0, -100, reach: 120, spread: 300));
        Add("petrify", piece => piece("stone-cracks", size: 0.9f, opening: Opening.Rise),
            leaving: cut => cut.Scatter("rubble", 8, at: 0, 0, -90, reach: 120, spread: 300));
        Add("burn", piece =>
        {
            piece("flame", -46, 106, 0.85f).Turned(-6).Flickers(0.4f);
            piece("flame", 38, 108, 1).Turned(5).Flickers(0.3f);
            piece("flame", -30, 10, 0.6f).Turned(-10).Flickers(0.48f);
        }, loop: cut => Rising(cut, "flame", 0.35f, from: 40));
        Add("debt", piece =>
        {
            piece("fare-cord", 0, 150, 0.62f);
            foreach (var (x, y) in new[] { (-70, 144), (70, 144), (-42, 162), (42, 162), (0, 168) })
                piece("fare", x, y, 0.6f).Beats(10, 1.2f);
            piece("bill", 24, 30, 0.55f, Opening.Rise).Beats(6, Pass);
        });
        Add("attack", piece => piece("might", size: 0.8f, opening: Opening.Rise).Flickers(0.8f),
            loop: cut => Rising(cut, "rise", 0.75f, from: -40));
        Add("soul", piece =>
        {
            piece("soul-light", 0, -110, 2.6f, Opening.Fade).Breathes(0.08f, Pass);
            piece("soul-tail", 0, 8, 1.1f, Opening.Fade).Beats(5, 1.2f);
        });
        Add("hudun", piece => piece("ward", size: 0.86f, opening: Opening.Rise).Breathes(0.02f, Pass));
    }

    /// <summary>The two effects of an entrance. They play at the engine's speed.</summary>
    [Assets]
    private static void AddEntrance()
    {
        static float At(float seconds) => seconds / PaperCut.Pace;

        float lands = EntranceWaits + Cast.EntrySeconds / PaperCut.Pace;

        var ring = new PaperCut("entrance");
        ring.Add("entry-ring", 0, At(lands + 0.55f)).Grows(0, 1, At(lands - 0.2f), At(lands + 0.05f)).Folds(At(0.3f));
        AddEntrance("EnterEffect_0", ring);

        var cord = new PaperCut("entrance");
        Piece hook = cord.Add("cord", 0, At(lands + 0.35f), 4, -560).Opens(Opening.Fade, At(0.2f)).Fades(At(0.15f))
            .Flies(0, 140, Ease.OutQuad, end: At(EntranceWaits))
            .Flies(0, Cast.EntryHeight, Ease.OutQuad, At(EntranceWaits), At(lands))
            .Flies(0, -420, Ease.InQuad, At(lands + 0.1f));
        cord.Add("cord-end", hook.From, hook.To, 0, -246).Stretched(1, 5).On(hook);
        cord.Scatter("spark", 5, at: At(lands), 0, -20, reach: 150);
        AddEntrance("EnterEffect_1", cord);
    }

    private static void AddEntrance(string name, PaperCut cut)
    {
        string path = $"Effects/EnterStage/{name}";
        var skeleton = Catalog.Add($"{path}-skeleton", PaperCut.Joined(("zhandouchuchang", cut)));
        Catalog.AddTemplate(path, root =>
        {
            var effect = root.Sized(0, 0).Add<EntranceEffect>();
            effect.effect = PaperCut.Show(skeleton, root.Spot("Paper").Scaled(BattleDataSystemUtils.bigWarriorScales[1]));
            effect.headStart = EntranceWaits;
            root.Add<AutoDeactiveSpineParticle>().skeletonGraphic = effect.effect;
        });
    }

    /// <param name="loop">What happens besides in each pass.</param>
    /// <param name="leaving">What it breaks into.</param>
    private static void Add(string name, Action<Lasting> pieces, Action<PaperCut>? loop = null, Action<PaperCut>? leaving = null)
    {
        PaperCut comes = new(Sheet), stays = new(Sheet), goes = new(Sheet);
        pieces((picture, x, y, size, opening) => comes.Add(picture, 0, Change, x, y, size).Opens(opening, Change));
        pieces((picture, x, y, size, _) => stays.Add(picture, 0, Pass, x, y, size));
        pieces((picture, x, y, size, _) => goes.Add(picture, 0, Change, x, y, size).Fades(Change));
        loop?.Invoke(stays);
        leaving?.Invoke(goes);

        string path = string.Format(BattleDataSystemUtils.BuffResPath, $"buff_{name}");
        var skeleton = Catalog.Add($"{path}-skeleton", PaperCut.Joined(
            (BattleDataSystemUtils.BuffAppearAniName, comes),
            (BattleDataSystemUtils.BuffContinueAniName, stays),
            (BattleDataSystemUtils.BuffDisappearAniName, goes)));

        // An effect without a textured material takes itself for damaged.
        var paper = Catalog.GetOrAdd("Cuts/States/paper", () => new Material(Material.Default) { MainTexture = skeleton.Picture });
        Catalog.AddTemplate(path, root =>
        {
            var effect = root.Sized(0, 0).Add<BuffSpineProperty>();
            effect.mainSpine = PaperCut.Show(skeleton, root);
            effect.mainSpine.Material = paper;
            effect.skeletonGraphics = [effect.mainSpine];
            effect.buffAnimations = [.. skeleton.Animations.Select(animation => animation.Name)];
        });
    }

    /// <summary>Small pieces that go up, left and right by turns.</summary>
    private static void Rising(PaperCut cut, string picture, float size, float from)
    {
        const float Interval = 0.5f, Life = 0.9f;
        for (int index = 0; index * Interval + Life <= Pass + 0.01f; index++)
        {
            float start = index * Interval;
            cut.Add(picture, start, Math.Min(start + Life, Pass), index % 2 == 0 ? -62 : 62, from, size)
                .Flies(0, -130).Opens(Opening.Pop).Fades(0.3f);
        }
    }
}
