using Engine.Scene;
using Engine.UI;

/// <summary>The heroes of a joint skill, each with the mark of their stars. Those without any are grey.</summary>
public sealed class CombineSkillTemplateProperty : Component
{
    /// <summary>With the number of stars.</summary>
    public const string StarPath = "ArtRes/HeroStarQualityIcon/star_{0}";

    public Transform? roleDownContent, roleUpContent;
    public Image?[]? qualityPoints;
    public SceneObject?[]? heros;

    public static void SetHeroStarQulityIcon(Image? image, string star) =>
        UISpriteHelper.SetSpriteByPath(string.Format(StarPath, star), image, isNative: true);

    /// <param name="isAddQuality">Whether the marks are shown at all.</param>
    public void SetQualityImg(bool isAddQuality, uint[]? starValue)
    {
        foreach ((uint stars, Image? mark, SceneObject? hero) in (starValue ?? []).Zip(qualityPoints ?? [], heros ?? []))
        {
            if (mark == null || hero == null)
                continue;

            mark.Owner.Active = isAddQuality && stars != 0;
            if (mark.Owner.Active)
                SetHeroStarQulityIcon(mark, $"{stars}");

            Utils.SetGreyStatusRecursively(hero, colorful: stars != 0);
        }
    }
}
