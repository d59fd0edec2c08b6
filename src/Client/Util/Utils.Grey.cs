using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;

// The grey look of what cannot be used. The forms that go through a tree pass over its inactive objects.
public static partial class Utils
{
    public static void SetImageGreyStatus(Image img, bool colorful)
    {
        OImage.CheckAndAutoSetAlphaTextureStatic(img);
        img.Material = colorful ? null : Global.assets.GetImageGreyMaterial(img);
        img.Get<CircleImage>()?.SwitchGrayStatus(!colorful);
    }

    public static void SetImageGreyStatus(SceneObject? target, bool colorful)
    {
        if (target != null && target.Get<Image>() is { } image)
            SetImageGreyStatus(image, colorful);
    }

    /// <summary>Plain texts and skeletons stay as they are.</summary>
    public static void SetGreySingle(Graphic? graphic, bool colorful)
    {
        switch (graphic.OrNull())
        {
            case Image image:
                SetImageGreyStatus(image, colorful);
                break;
            case ORawImage image:
                image.SwitchGrayStatus(!colorful);
                break;
            case AlphaCombinedImage image:
                image.SwitchGrayStatus(!colorful);
                break;
            case RawImage image:
                image.Material = colorful ? null : Global.assets.uiGreyMat;
                break;
            case OText text:
                text.Material = colorful ? text.OverrideMaterial : Global.assets.uiGreyMat;
                break;
        }
    }

    public static void SetGreyStatusRecursively(SceneObject target, bool colorful)
    {
        foreach (Graphic graphic in target.GetAllBelow<Graphic>())
            SetGreySingle(graphic, colorful);
    }

    /// <summary>Also tints every graphic, texts by that alone; restoring makes them all white, whatever they were.</summary>
    public static void SetGreyStatusRecursivelyWithGreyColor(SceneObject target, bool colorful, Color greyColor)
    {
        foreach (Graphic graphic in target.GetAllBelow<Graphic>())
        {
            graphic.Color = colorful ? Color.White : greyColor;
            if (graphic is RawImage)
                graphic.Material = colorful ? null : Global.assets.uiGreyMat;
            if (graphic is not OText)
                SetGreySingle(graphic, colorful);
        }
    }

    public static void SetImageGray(Image? img, bool isGrey)
    {
        if (img != null)
            SetGreyStatusRecursively(img.Owner, !isGrey);
    }

    /// <summary>Switches every button of the tree too, and the press effect unless <paramref name="isTweenScale"/> keeps it.</summary>
    public static void SetBtnSceneObjectGreyState(SceneObject target, bool isGrey, bool isTweenScale = false)
    {
        target.Get<Button>()?.IsEnabled = !isGrey;
        foreach (Button button in target.GetAllBelow<Button>())
            button.IsEnabled = !isGrey;
        if (isTweenScale)
            SetGreyStatusRecursively(target, !isGrey);
        else
            SetGreyAndPressEffect(target, isGrey);
    }

    public static void SetButtonLocked(Button? button, bool isLocked, bool changeColor = true)
    {
        if (button == null)
            return;
        if (changeColor)
            SetGreyStatusRecursively(button.Owner, !isLocked);
        button.IsEnabled = !isLocked;
        button.Get<UIButtonScale>()?.IsEnabled = !isLocked;
    }

    /// <summary>Ends a long press that is in progress.</summary>
    public static void SetLongPressBtnLocked(Button button) => button.Get<LongPressButton>()?.EndPress();

    /// <summary>Gives a skeleton that has a material <paramref name="initMaterial"/>, or a grey copy of it.</summary>
    public static void SetSpineGraphicGrey(bool isGrey, SceneObject? spineObj, Material? initMaterial)
    {
        if (spineObj != null && GetSpineMaterialToSpineObj(spineObj) != null)
            SetSkeletonGrey(spineObj, isGrey, initMaterial);
    }

    /// <summary>Despite its name, <paramref name="isGrey"/> is true for the normal look: scripts rely on that.</summary>
    public static void SetBtnSpineGreyStateChildWithSpine(
        SceneObject target, bool isGrey, SceneObject? spineObj, Material? initSpineMaterials)
    {
        SetGreyAndPressEffect(target, !isGrey);
        SetSkeletonGrey(spineObj, !isGrey, initSpineMaterials);
    }

    /// <summary>The skeleton stands still while it is grey.</summary>
    public static void SetBtnSceneObjectGreyStateChildWithSpine(
        SceneObject target, bool isGrey, SceneObject? spineObj, Material? initSpineMaterials) =>
        SetBtnSceneObjectGreyStateChildWithSpine(target, isGrey, spineObj, initSpineMaterials, null, null);

    public static void SetBtnSceneObjectGreyStateChildWithSpine(
        SceneObject target, bool isGrey, SceneObject? spineObj1, Material? initSpineMaterials1, SceneObject? spineObj2,
        Material? initSpineMaterials2)
    {
        SetGreyAndPressEffect(target, isGrey);
        SetSkeletonGrey(spineObj1, isGrey, initSpineMaterials1)?.IsFrozen = isGrey;
        SetSkeletonGrey(spineObj2, isGrey, initSpineMaterials2)?.IsFrozen = isGrey;
    }

    public static Material? GetSpineMaterialToSpineObj(SceneObject spineObj) => spineObj.Get<SkeletonGraphic>()?.Material;

    private static void SetGreyAndPressEffect(SceneObject target, bool isGrey)
    {
        target.Get<UIButtonScale>()?.IsEnabled = !isGrey;
        SetGreyStatusRecursively(target, !isGrey);
    }

    /// <summary>Answers the skeleton; null when it or the material is missing.</summary>
    private static SkeletonGraphic? SetSkeletonGrey(SceneObject? owner, bool isGrey, Material? normal)
    {
        if (owner == null || normal == null || owner.Get<SkeletonGraphic>() is not { } skeleton)
            return null;
        if (!isGrey)
            skeleton.Material = normal;
        else if (skeleton.Material?.IsGrey() != true)
            skeleton.Material = new Material(normal).WithGrey(true);
        return skeleton;
    }
}
