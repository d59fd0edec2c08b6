/*
 * Follows the image's sprite in each late frame and swaps the image's material when the sprite's
 * alpha texture changes. The static map counts the users of each texture: Join adds one and makes
 * the material for the first, Leave takes one off and destroys the material after the last. Both
 * are reached only through the alphaTexture setter, which pairs them.
 */
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Gives the image beside it a material for its sprite's alpha texture, which all users of that texture share.</summary>
public sealed class SplitAlpha : Component
{
    private static readonly Dictionary<Texture, (Material Material, int Users)> materialMap = [];

    private Image? image;
    private Texture? mAlphaTexture;

    public Texture? alphaTexture
    {
        get => mAlphaTexture;
        set
        {
            // Since LateFrame assigns in each frame, this keeps a lone user from destroying and
            // rebuilding its material every time.
            if (ReferenceEquals(value, mAlphaTexture))
                return;
            if (mAlphaTexture is not null)
                Leave(mAlphaTexture);
            mAlphaTexture = value;
            Material? shared = value is null ? null : Join(value);
            image?.Material = shared;
        }
    }

    public override void Created() => image = this.Get<Image>();

    public override void LateFrame() => alphaTexture = image != null && image.Sprite != null ? image.Sprite.AlphaTexture : null;

    public override void Destroying() => alphaTexture = null;

    private static Material Join(Texture alpha)
    {
        if (!materialMap.TryGetValue(alpha, out var shared))
        {
            // A failed lookup leaves shared at its default, so Users counts up from 0.
            shared.Material = UiShaders.NewMaterial(UiShaders.DefaultAlpha);
            shared.Material.SetTexture("_AlphaTex", alpha);
        }
        materialMap[alpha] = (shared.Material, shared.Users + 1);
        return shared.Material;
    }

    private static void Leave(Texture alpha)
    {
        materialMap.Remove(alpha, out var shared);
        if (shared.Users > 1)
            materialMap[alpha] = (shared.Material, shared.Users - 1);
        else
            Destroy(shared.Material);
    }
}
