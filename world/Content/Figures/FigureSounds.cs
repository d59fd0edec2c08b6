using System.Text.Json;
using Engine.Skeletons;
using Engine.Tweening;
using Velquin.Content.Effects;
using Velquin.Content.Sounds;
using Velquin.ContentPacker.Sound;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Figures;

/// <summary>
/// The sounds and effects that belong to a figure and to no skill: what a hero plays on its own page and when it falls, and the
/// wisp's touch, which has no package.
/// </summary>
internal static class FigureSounds
{
    private const string Fall = "hero_fall.ogg", Touch = "wisp_touch.ogg";

    /// <summary>The client's number for an effect in front of the figure.</summary>
    private const int InFront = 1;

    private static readonly (Figure Hero, Func<int, float[]> Instrument, string Call, string Flourish)[] Heroes =
    [
        (Figure.Lancer, Zither, "A4 D5", "D4 A4 D5 E5 A5"),
        (Figure.Guard, Drum, "D2 A2", "D2 . D2 A2 D3"),
        (Figure.Archer, Wood, "D5 A5", "A4 D5 E5 A5 D6"),
        (Figure.Healer, Bell, "F#6 D6", "D5 F#5 A5 B5 D6"),
        (Figure.Dancer, Zither, "B4 F#5", "B4 D5 F#5 B5 D6"),
        (Figure.Ferry, Bell, "B4 F#4", "B3 . F#4 . B4"),
    ];

    /// <summary>Gives a model the table of its sounds in a battle.</summary>
    public static void AddSoundsOf(this RectTransform model, Figure figure)
    {
        if (figure == Figure.Wisp)
            model.Add<RoleWarriorSound>().warriorSounds = [new() { soundType = WarriorSoundType.ATTACK, soundName = Touch }];
        else if (Array.Exists(Heroes, voice => voice.Hero == figure))
            model.Add<RoleWarriorSound>().warriorSounds = [new() { soundType = WarriorSoundType.DEATH, soundName = Fall }];
    }

    [Assets]
    private static void Add()
    {
        Catalog.AddSound(InterfaceSounds.Bundle + Fall, 0.2f, () => Phrase(Zither, "A4 . E4 . B3").Add(0.33f, Wood(50), 0.6f));
        Catalog.AddSound(InterfaceSounds.Bundle + Touch, 0.18f,
            () => new StereoMix(1).Add(0.1f, Wind(0.55f, 1500, 500)).Add(0.66f, Wood(59), 0.4f));

        List<string> sounds = [];
        foreach (var (hero, instrument, call, flourish) in Heroes)
        {
            sounds.Add(AddActionSound(hero, RoleActionAniNames.ATTACK, () => Phrase(instrument, call).Add(0, Wind(0.16f, 700, 2200))));
            sounds.Add(AddActionSound(hero, RoleActionAniNames.SKILL_2, () => Phrase(instrument, flourish)));
        }
        Catalog.AddFile(BattleDataSystemUtils.HeroActionFile,
            JsonSerializer.SerializeToUtf8Bytes(new { HeroEffects = new[] { AddWispsTouch() }, HeroActionSounds = sounds }));
    }

    private static StereoMix Phrase(Func<int, float[]> instrument, string notes)
    {
        var mix = new StereoMix(1.2f);
        new Score(mix, 0.08f).Play(instrument, notes, 0.7f);
        return mix.Reverberate(0.6f, 0.18f);
    }

    /// <summary>Sounds when the animation raises the client's sound event. Answers its entry in the list.</summary>
    private static string AddActionSound(Figure hero, string animation, Func<StereoMix> play)
    {
        string entry = string.Format(BattleDataSystemUtils.HeroAudioCheckPath, (int)hero, animation);
        Catalog.AddSound($"HeroActionSounds/{entry}/sound.ogg", 0.2f, play);
        return entry;
    }

    /// <summary>A cold flame gathers before the wisp and flies off. Answers its entry in the list.</summary>
    private static string AddWispsTouch()
    {
        const string Animation = RoleActionAniNames.ATTACK;
        const float Leaves = 0.25f;
        var effect = new SkeletalEffect("monsters");
        effect.Add("ghost-fire", 0, 0.53f, 150, -120, 0.5f).Turned(-90).Opens(Opening.Pop, Leaves).Flickers()
            .Flies(420, 0, Ease.InSine, start: Leaves).Fades(0.08f);

        object[] names = [(int)Figure.Wisp, Animation, InFront];
        string path = string.Format(BattleDataSystemUtils.HeroEffectPath, names);
        SkeletonData skeleton = Catalog.Add($"{path}-skeleton", SkeletalEffect.Joined((Animation, effect)));
        Catalog.AddTemplate(path, root =>
        {
            SkeletonGraphic flame = SkeletalEffect.Show(skeleton, root.Sized(0, 0).Child("Effect"));
            root.Add<RoleWarriorSpine>().warriorSpineProperties =
                [new() { spineAdditionName = Animation, spinePlayName = Animation, spineAnimation = flame }];
        });
        return string.Format(BattleDataSystemUtils.HeroEffectCheckPath, names);
    }
}
