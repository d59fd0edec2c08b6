using Engine.Graphics;

namespace Velquin.Content.Battle;

/// <summary>The materials of a warrior who is frozen, turned to stone, or a soul.</summary>
internal static class StateLooks
{
    public static Material Stone => Catalog.GetOrAdd($"{StageKit.Plans}/stone", () => Toned(0x1B2230, 0x7C8794, 0xE2E4DE));

    [Assets]
    private static void AddMaterials()
    {
        var ice = Catalog.Add(BattleDataSystemUtils.freezeStateSpineMatPath, Toned(0x193A70, 0x8FC4EE, 0xFFFFFF));
        ice.SetFloat(UiShaders.Colorful, 0.45f);

        // The client draws a soul at an alpha of 0.39, which is too faint on a lit floor.
        var soul = Catalog.Add(BattleDataSystemUtils.soulStateSpineMatPath, Toned(0x4A3690, 0xC3B0F0, 0xFFFFFF));
        soul.SetFloat("_Opacity", 2.2f);
    }

    private static Material Toned(uint dark, uint middle, uint light)
    {
        var material = UiShaders.NewMaterial(UiShaders.ToneRamp);
        material.SetColor("_Dark", Color.FromRgb(dark));
        material.SetColor("_Middle", Color.FromRgb(middle));
        material.SetColor("_Light", Color.FromRgb(light));
        return material;
    }
}
