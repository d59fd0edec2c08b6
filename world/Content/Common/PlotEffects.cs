/*
 * Registers story effects under paths that their widgets define. AddAll passes AddSparks and
 * AddBlow to the Catalog as builders, with paths made from a pattern and the effect's name, while
 * BlackEye is registered through its attribute. The builders put the moving parts on a root and
 * list them in a property component on the same root.
 */
using Engine.Animation;
using Engine.Audio;
using Engine.Skeletons;
using Velquin.Content.Effects;
using Velquin.Content.Sounds;

namespace Velquin.Content;

/// <summary>What the story widgets load by path: the material that uncovers a text, the black eye, and the named effects.</summary>
internal static class PlotEffects
{
    /// <summary>For <see cref="UIEffectAni"/>: a fountain of sparks, and a blow.</summary>
    public const string Sparks = "Sparks", Blow = "Blow";

    [Assets]
    private static void AddAll()
    {
        Catalog.Add(PlayPlotText.MaterialPath, UiShaders.NewMaterial(UiShaders.TypeWriter));
        Catalog.AddTemplate(string.Format(UIEffectAni.TemplatePath, Sparks), AddSparks);
        Catalog.AddTemplate(string.Format(UIEffectAni.TemplatePath, Blow), AddBlow);
    }

    /// <summary>The lids part a little, fall shut once more, and open.</summary>
    [Template(UIBlackEye.TemplatePath)]
    private static void BlackEye(RectTransform root)
    {
        const float Seconds = 2.2f;
        var lids = root.Fill().Add<ORawImage>().Tinted(Palette.Ink);
        lids.Material = Catalog.Add("Common/PlotBlackEye/Lids", UiShaders.NewMaterial(UiShaders.BlackEye));
        root.Add<BlackEyeProperty>()._image = lids;
        // The clip calls a method of this component by name at its end, so both must be on the
        // object that plays it.
        root.Add<CommonAniationComplete>();

        // X stays at 0 until 0.25, rises to 0.4, falls back to 0.06 at 1.05 and ends at 1.2. Y
        // runs from 0 to 1 only in the last half second, from 1.7 to 2.2.
        Curve opening = new(new(0, 0), new(0.25f, 0), new(0.7f, 0.4f), new(1.05f, 0.06f), new(Seconds, 1.2f));
        var blink = Catalog.Add("Common/PlotBlackEye/Blink", new Clip()
            .Animate<BlackEyeProperty>("", "_propertyValue.X", opening)
            .Animate<BlackEyeProperty>("", "_propertyValue.Y", Curve.Linear(1.7f, 0, Seconds, 1))
            .Call(Seconds, nameof(CommonAniationComplete.OnAniationEnd)));
        var player = root.Add<ClipPlayer>();
        player.Clips = [blink];
        player.PlaysWhenEnabled = blink.Name;
    }

    private static void AddSparks(RectTransform root)
    {
        var sparks = root.Sized(0, 0).Emitter("Sparks", Sprites.Widget("diamond"), size: 16, speed: 170, seconds: 1.2f).Bursting(60);
        sparks.Colored(Palette.Glow, Palette.Gold, Palette.Cinnabar).Gravity = 60;
        var effect = root.Add<ParticleProperty>();
        effect.particleSystems = [sparks];
        // The sparks live for 1.2 seconds, so a single burst is over 0.3 seconds before this.
        effect.particleDelayCompleteTime = 1.5f;
        root.Add<SoundSource>().Clip = Catalog.Get<SoundClip>(InterfaceSounds.Bundle + "UI_reward.ogg");
    }

    private static void AddBlow(RectTransform root)
    {
        var effect = new SkeletalEffect("shared");
        effect.Flash("quake", at: 0, size: 0.7f);
        effect.Scatter("spark", count: 10, at: 0, x: 0, y: 0, reach: 110, spread: 360);
        var graphic = root.Sized(0, 0).Add<SkeletonGraphic>();
        graphic.Data = Catalog.Add($"PlotEffectPrefabs/{Blow}/skeleton", SkeletalEffect.Joined(("hurt", effect)));
        // Lets clicks through to whatever lies beneath the blow.
        graphic.TakesPointer = false;
        root.Add<SpineProperty>().skeletonGraphics = [graphic];
    }
}
