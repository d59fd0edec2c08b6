using Engine.Graphics;
using Engine.Skeletons;
using Velquin.Content.Effects;
using Velquin.Content.Figures;

namespace Velquin.Content.Lobby;

/// <summary>The reward model of the lobby's chest: it rattles, hops and springs open, and then shines.</summary>
internal static class ChestModel
{
    /// <summary>The sheet is drawn like the icon, 48 wide, and the lobby shows it at 72.</summary>
    private const float Size = 1.5f / FigureBuilder.Magnification;

    // An effect's times are those of a battle, which runs faster than this model does.
    private static readonly float Opens = ChestPart.OpeningSeconds / SkeletalEffect.Pace;

    [Assets]
    private static void Add()
    {
        SkeletonData skeleton = SkeletalEffect.Joined(
            (DynamicSpineConfig.DefaultStartAnimation, Springing()), (DynamicSpineConfig.DefaultLoopAnimation, Shining()));
        var paths = DynamicSpineConfig.CreateByName(ChestPart.Model);
        Catalog.Add(paths.skelDataPath, skeleton);
        Catalog.Add(paths.materialPath, new Material(Material.Default) { MainTexture = skeleton.Picture });
    }

    private static SkeletalEffect Springing()
    {
        var effect = new SkeletalEffect(ChestPart.Model);
        float end = Opens + 0.5f;
        effect.Add("rays", Opens, end, y: -6, size: Size).Opens(Opening.Pop, 0.15f).Turned(-7.5f).Spins(7.5f);
        effect.Add("shut", 0, Opens, size: Size).Beats(6, Opens / 3).Arcs(12, Opens * 0.55f, Opens);
        effect.Add("open", Opens, end, size: Size).Grows(1.25f, 1, Opens, Opens + 0.12f);
        effect.Scatter("spark", 12, Opens, 0, -8, reach: 85);
        return effect;
    }

    /// <summary>The rays turn by one of their twelve, so the loop has no seam.</summary>
    private static SkeletalEffect Shining()
    {
        var effect = new SkeletalEffect(ChestPart.Model);
        effect.Add("rays", 0, 2, y: -6, size: Size).Spins(30).Breathes(0.06f, 1);
        effect.Add("open", 0, 2, size: Size);
        return effect;
    }
}
