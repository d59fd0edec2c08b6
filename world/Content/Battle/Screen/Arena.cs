using Engine.Graphics;

namespace Velquin.Content.Battle;

/// <summary>Where battles are shown: the drum in a region's landscape, the field on it, and the curtain above.</summary>
internal static class Arena
{
    /// <summary>The horizon lies higher than on the road, to make room for the drum.</summary>
    private const float LandscapeLift = 22;

    /// <summary>Makes the page the window of an <see cref="ArenaWindow"/>, and answers the hidden parent of all that it shows.</summary>
    public static RectTransform AsArenaWindow(this RectTransform page)
    {
        page.AsWindow<IlUIWin>(BaseLayout.Layer.Popup)._backButtonType = BackButtonInteractiveType.Block;
        page.Child("Blocker").Add<EmptyForRaycast>();
        return page.Child("Arena").Shown(false);
    }

    /// <summary>What such a window fades through. Add it last.</summary>
    public static Image Blackout(this RectTransform page) =>
        page.Child("Blackout").Above(0, takesInput: false).Block("Dark", Palette.Ink.WithAlpha(0));

    /// <summary>Children: "Backdrop", which is shaken with the field.</summary>
    public static RegionPart ArenaScenery(this RectTransform parent)
    {
        var backdrop = parent.Child("Backdrop");
        backdrop.Add<CameraZoom>();
        var region = backdrop.RegionScenery();
        backdrop.Find<RectTransform>("Scenery/Scene").On(Anchor.MiddleCenter, 0, -LandscapeLift);
        backdrop.Find<RectTransform>("Scenery/Scene/Stage")
            .Prop("Drum", Catalog.Get<Sprite>("Battle/Arena/drum"), 667, 556 + LandscapeLift);
        AddFlood(backdrop);
        parent.Shade("Dusk", Palette.Dusk.WithAlpha(0.8f), fromBottom: true).At(0, 660, 1334, 90).Pin(Anchor.LowerCenter).Widen();
        return region;
    }

    /// <summary>A hidden field with the boss's bar, for a script to copy.</summary>
    public static FieldPart FieldTemplate(this RectTransform parent)
    {
        var template = parent.Child("Fields").Child("Field").Shown(false);
        var field = template.BattleField();
        field.Add<CameraZoom>();
        var warriors = Member<BattleRecordPlayerWarriorManager>("WarriorManager");
        AddRibbons(template, Member<Transform>("SkillName"), warriors);
        var combo = Member<BattleRecordDoubleEffectManager>("DoubleAttackManager").Above(0, takesInput: false);
        return template.DrivenBy(new FieldPart
        {
            warriors = warriors,
            places = Member<BattleRecordPlayerProperty>("BattleRecordPlayerProperty"),
            mask = Member<BattleRecordBlackMaskManager>("BattleRecordBlackMaskManager"),
            numbers = Member<BattleRecordPlayerDamageTextManager>("TextManager"),
            ribbon = Member<BattleRecordPlayerShowSkillName>("SkillName"),
            combo = combo,
            middle = Layer("DnymicMiddleObj"),
            belowAll = Layer("AllHeroDownParent"),
            aboveAll = Layer("AllHeroUpParent"),
            belowBoss = Layer("BattleBossDown"),
            boss = Layer("BattleBoss"),
            aboveBoss = Layer("BattleBossUp"),
            gatheringPoint = Layer("BattleBossNineBabyTogetherPoint"),
            bossBar = template.BossBar(field),
        });

        T Member<T>(string name) where T : Component => field.GetAllBelow<T>(inactive: true).Single(member => member.Name == name);
        SceneObject Layer(string name) => Member<Transform>(name).Owner;
    }

    /// <summary>The curtain along the upper edge of any screen.</summary>
    public static void Curtain(this RectTransform page)
    {
        const float Swag = 112, Swags = 26;
        page.Picture("Curtain", ScreenSprite("valance")).Sized(Swag * Swags, 64).On(Anchor.UpperCenter, 0, 32).Type = ImageType.Tiled;
    }

    public static Sprite ScreenSprite(string id) => Catalog.Get<Sprite>($"Battle/Screen/{id}");

    /// <summary>Dyes the landscape. It reaches beyond the backdrop, which may be shaken.</summary>
    private static void AddFlood(RectTransform backdrop)
    {
        const float Reach = 4000, Horizon = -20, SkyHeight = 420, SeaDepth = 300;
        var scene = backdrop.EmptyChild("Flood", 0, Horizon).Shown(false);
        OverHorizon(scene.Block("Sky", Color.FromRgb(0x5A1226, 0.7f)), Reach);
        OverHorizon(scene.Shade("Fire", Color.FromRgb(0xFF7A2E, 0.8f), fromBottom: true), SkyHeight);
        UnderHorizon(scene.Block("Sea", Color.FromRgb(0x16386E, 0.86f)), Reach);
        UnderHorizon(scene.Shade("Gleam", Color.FromRgb(0x6FB4EC, 0.7f)), SeaDepth);
        backdrop.Add<Flood>().scene = scene.Add<CanvasGroup>();

        static void OverHorizon(Image band, float height) => band.Sized(Reach, height).On(Anchor.MiddleCenter, 0, -height / 2);
        static void UnderHorizon(Image band, float height) => band.Sized(Reach, height).On(Anchor.MiddleCenter, 0, height / 2);
    }

    private static void AddRibbons(RectTransform screen, Transform layer, BattleRecordPlayerWarriorManager warriors)
    {
        const float BelowCards = 140, Scale = 0.86f;
        var ribbons = layer.Add<SkillRibbons>();
        ribbons.warriors = warriors;
        ribbons.faces = [.. Enum.GetNames<Figure>().Select(name => Catalog.Get<Sprite>($"Battle/Faces/{name.ToLowerInvariant()}"))];
        ribbons.leftEdge = screen.EmptyChild("OwnRibbon").On(Anchor.UpperLeft, 0, BelowCards).Scaled(Scale);
        ribbons.rightEdge = screen.EmptyChild("FoeRibbon").On(Anchor.UpperRight, 0, BelowCards).Scaled(Scale, mirrored: true);
    }
}
