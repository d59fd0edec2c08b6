/*
 * Sets up the fight that runs on the lobby's scenery and the chest that collects its drops. Chest
 * must be called first, since EndlessFight takes the object it answers as the target for the
 * drops. Both build their children from back to front, then give the references to a part that
 * drives them at run time.
 */
using Velquin.Content.Battle;

namespace Velquin.Content.Lobby;

/// <summary>The field of the endless fight, and the chest that its drops fly into.</summary>
internal static class LobbyStage
{
    /// <summary>
    /// Used for both the clickable block and the icon in it, so that the two stay the same size.
    /// </summary>
    private const float ChestSize = 72;

    /// <summary>The feet of the party in the drawing, by position; the monsters mirror them.</summary>
    private static readonly Vector2[] Feet = [new(548, 474), new(470, 528), new(392, 586), new(372, 470), new(282, 524), new(192, 580)];

    /// <summary>
    /// Close to the mean of the six feet, which is (376, 527). Move it along with them.
    /// </summary>
    private static readonly Vector2 SideCentre = new(385, 528);

    public static void EndlessFight(this RectTransform stage, SceneObject chest)
    {
        // The children of this field are drawn in the order in which they are added: Below, the
        // warriors, the anchors, Above, then numbers and drops. Moving a line changes what covers
        // what.
        var field = stage.EmptyChild("Field");
        var fight = stage.Add<LevelFightControll>();
        fight.middle = field.Owner;
        fight.allHeroDownParent = field.EmptyChild("Below").Owner;
        fight.containerWarriors = field.EmptyChild("Warriors");
        fight.warriorTemplate = field.Warrior("Warrior").Owner;

        // Effects hang on these anchors, so they lie above the warriors.
        fight.leftHolders = [.. Feet.Select((feet, index) => field.PlaceAt($"Left{index + 1}", feet).Owner)];
        // The index ties a holder to its position, so Left1 and Right1 face each other at the same
        // height.
        fight.rightHolders = [.. Feet.Select((feet, index) => field.PlaceAt($"Right{index + 1}", Mirrored(feet)).Owner)];
        fight.centerOfMine = field.PlaceAt("LeftCentre", SideCentre).Owner;
        fight.centerOfEnemy = field.PlaceAt("RightCentre", Mirrored(SideCentre)).Owner;
        fight.centerOfMiddle = field.PlaceAt("Centre", SideCentre with { X = Catalog.Screen.X / 2 }).Owner;
        fight.dnymicMiddleObj = field.EmptyChild("Movable").Owner;
        fight.allHeroUpParent = field.EmptyChild("Above").Owner;

        fight.damageTextmanager = field.EmptyChild("Numbers").Add<BattleRecordPlayerDamageTextManager>();
        fight.levelRewardManager = field.Drops("Drops");
        fight.levelRewardManager.boxMovePoint = chest;
        stage.DrivenBy(new EndlessFightPart { fight = fight });
    }

    /// <summary>Fills an area of 120 by 96, and answers the chest itself.</summary>
    public static SceneObject Chest(this RectTransform spoils, PursePart purse)
    {
        var chest = spoils.Block("Chest", Color.Clear).Sized(ChestSize, ChestSize).Around(60, 44);
        var light = chest.Glow("Light", Palette.Lamp).Sized(150, 150).Breathing(0.25f, 0.7f, 2.4f);
        var shut = chest.Icon("Icon", "chest", ChestSize);
        // A child of the shut chest's icon, so it goes out of sight together with that icon.
        var point = shut.RedPoint();
        // An empty place for the opened chest, above the shut one; it is not the stage of the
        // fight.
        var stage = spoils.EmptyChild("Opened", 0, -4);
        var clock = spoils.Tag("Clock", "", Palette.Night, 110, size: 16).Around(60, 84).Find<Text>("Label").Tinted(Palette.Lamp);

        // A hidden template. ChestPart receives it with its GainPart already attached.
        var gain = spoils.EmptyChild("Gain").Shown(false);
        gain.Glow("Light", Palette.Glow.WithAlpha(0.8f)).Sized(110, 110);
        spoils.DrivenBy(new ChestPart
        {
            button = chest.Pressable(),
            shut = shut.Owner,
            stage = stage.Owner,
            light = light.Owner,
            point = point.Owner,
            clock = clock,
            purse = purse,
            gainTemplate = gain.DrivenBy(new GainPart
            {
                icon = gain.Icon("Icon", "coin", 52),
                amount = gain.Graded("Amount", "", 26, 0xFFF8D0, 0xF5B44A).Sized(0, 0).On(Anchor.MiddleCenter, 0, 40),
            }),
        });
        // The chest and not the whole area, so that drops head for its middle and not for the
        // clock below.
        return chest.Owner;
    }

    /// <summary>
    /// Reflects across the middle of the screen and keeps the height: with a width of 1334, x 548
    /// becomes 786.
    /// </summary>
    private static Vector2 Mirrored(Vector2 point) => point with { X = Catalog.Screen.X - point.X };
}
