/*
 * Draws the image widgets offscreen and compares them with stored pictures, or inspects their
 * vertices and materials where a number says more. The picture tests open a window, place widgets
 * at fixed spots, step and capture, so moving a widget or changing a painter changes the expected
 * picture. Frame, Rainbow and Diamond give content in which flips, offsets and swapped alpha show.
 * The other tests follow materials: which one an image gets, who shares it, and how greying a tree
 * replaces it.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using Velquin.Testing;

namespace Client.Tests;

public sealed class ImageTests : WidgetTest
{
    /// <summary>24 by 24 with a border of 8; no two of its corners or edges look alike.</summary>
    private static Sprite Frame => new(Painted(24, 24, (x, y) => (x / 8, y / 8) switch
    {
        (0, 2) => x + 23 - y < 6 ? Color.Clear : Color.Red,
        (1, 1) => new Color(0.2f, (x - 8) / 8f, (y - 8) / 8f),
        (0 or 2, 0 or 2) => new Color(x / 24f, 1, y / 24f),
        _ => new Color(1, 0.3f + x / 40f, y / 30f),
    })) { Border = new Vector4(8) };

    private static Color Rainbow(int x, int y) => new(1 - x / 32f, y / 32f, x / 32f);

    /// <summary>
    /// Serves as an alpha mask: white where the distance from the centre, summed over both axes, is
    /// under 16. Pixel (1, 15) gives 14.5 + 0.5 = 15 and is white, (0, 15) gives 16 and is black.
    /// </summary>
    private static Color Diamond(int x, int y) => Math.Abs(x - 15.5f) + Math.Abs(y - 15.5f) < 16 ? Color.White : Color.Black;

    [Fact]
    public void Every_kind_of_image_is_drawn_in_colour_in_grey_and_restored()
    {
        Window.Open("Test", 400, 130, offscreen: true);
        AlphaSplitSettings.ALPHA_SPLIT_FOR_ANDROID = true;
        Texture colours = Painted(32, 32, Rainbow), alpha = Painted(32, 32, Diamond);
        (colours.Name, alpha.Name) = ("sheet", "sheet_alpha");
        // The holder is handed the alpha texture alone, so the names sheet and sheet_alpha are
        // what ties it to the colours.
        OImageAlphaSpriteHolder.AddAlphaTexture(alpha);
        // The first row stays coloured, the second is greyed, the third is greyed and then
        // restored. The steps in between let the grey state take effect before it is undone or the
        // row is reactivated.
        SceneObject[] rows = [Row(88), Row(48), Row(8)];

        Step();
        Utils.SetGreyStatusRecursively(rows[1], colorful: false);
        Utils.SetGreyStatusRecursively(rows[2], colorful: false);
        Step();
        ObjectUtils.ReactivateSceneObject(rows[1]);
        Utils.SetGreyStatusRecursively(rows[2], colorful: true);
        Step();

        StoredPicture.AssertMatches("grey", Picture.Capture());

        SceneObject Row(int y)
        {
            var row = Put<CanvasGroup>(0, y, 400, 32);
            Next<OImage>().sprite = Frame;
            Next<OImage>().sprite = new Sprite(colours) { PackedRect = new Rect(0, 0, 32, 32) };
            Next<RawImage>().Texture = colours;
            Next<ORawImage>().Texture = colours;
            var split = Next<ORawImage>();
            (split.Texture, split.SeparateAlpha) = (colours, alpha);
            // The 68 pixels are 32 of colour, a margin of 4 and 32 of alpha, so the alpha begins
            // at x = 36. The upright texture below has its alpha in the half with the lower y.
            var across = Next<AlphaCombinedImage>();
            (across.Texture, across.MarginPixels) = (Painted(68, 32, (x, y) => x < 32 ? Rainbow(x, y) : Diamond(x - 36, y)), 4);
            var upright = Next<AlphaCombinedImage>();
            (upright.Texture, upright.IsVertical) = (Painted(32, 64, (x, y) => y < 32 ? Diamond(x, y) : Rainbow(x, y - 32)), true);
            var round = Next<OImage>();
            round.sprite = new Sprite(Painted(64, 32, (x, y) => Rainbow(x - 32, y)), new Rect(32, 0, 32, 32), default);
            round.Owner.Add<CircleImage>();
            return row.Owner;

            // ChildCount is read before the new child is added: the first widget is at x = 8, the
            // eighth at 8 + 48 * 7 = 344, within the 400 of the window.
            T Next<T>() where T : Component => Put<T>(8 + 48 * row.Transform.ChildCount, 0, 32, 32, row);
        }
    }

    [Fact]
    public void Mirrors_and_bars_are_drawn()
    {
        Window.Open("Test", 400, 220, offscreen: true);
        for (int style = 0; style < 3; style++)
        {
            foreach (var (column, type) in new[] { ImageType.Simple, ImageType.Sliced, ImageType.Sliced }.Index())
            {
                var mirror = Put<UIMirrorImage>(8 + 72 * column, 150 - 70 * style, 64, 60);
                (mirror.sprite, mirror.Type, mirror.FillCenter) = (Frame, type, column < 2);
                mirror.m_MirrorStyle = (UIMirrorImage.MirrorStyle)style;
            }
            var raw = Put<UIMirrorRawImage>(224, 150 - 70 * style, 64, 60);
            (raw.Texture, raw.m_MirrorStyle) = (Frame.Texture, (UIMirrorRawImage.MirrorStyle)style);
        }
        // Amounts of 0.05 and 0.95 on a width of 100 come to 5 and 95, which is closer to an end
        // than the border of 8, so the edge of the fill falls within a border.
        foreach (var (row, amount) in new[] { 0, 0.05f, 0.3f, 0.95f, 1 }.Index())
        {
            var bar = Put<UIFillSlicedImage>(296, 186 - 28 * row, 100, 24);
            (bar.sprite, bar.sliceFillAmount) = (Frame, amount);
        }
        var tank = Put<UIFillSlicedImage>(296, 10, 100, 60);
        (tank.sprite, tank.sliceFillAmount, tank.m_SliceFillCenter) = (Frame, 0.5f, false);
        tank.m_SliceFillMethod = UIFillSlicedImage.SliceFillMethod.Vertical;

        Step();

        StoredPicture.AssertMatches("meshes", Picture.Capture());
    }

    [Theory]
    [InlineData(0, null)]
    [InlineData(0.3f, -20f)]
    [InlineData(1, 52f)]
    public void A_bar_whose_glow_reaches_beyond_it_is_empty_at_0_and_whole_at_1(float amount, float? rightmost)
    {
        // The expected numbers fit a bar from -50 to 50. The fill is a share of the bar and not of
        // its glow: 0.3 ends at -50 + 30 = -20, while 1 reaches 50 + 2 = 52 through the padding of
        // -2.
        var bar = Put<UIFillSlicedImage>();
        bar.sprite = new Sprite(Frame.Texture, new Rect(2, 2, 20, 20), default) { Border = new Vector4(6), Padding = new Vector4(-2) };

        bar.sliceFillAmount = amount;
        Step();

        // The cast to a nullable float makes Max give null for a bar without vertices instead of
        // throwing.
        Assert.Equal(rightmost, bar.Paint.Vertices.ToArray().Max(vertex => (float?)MathF.Round(vertex.Position.X)));
    }

    [Fact]
    public void An_alpha_texture_is_used_only_while_splitting_is_on()
    {
        var image = Put<OImage>();
        image.sprite = new Sprite(Texture.White) { AlphaTexture = new Texture(1, 1), PackedRect = new Rect(0, 0, 1, 1) };
        Step();
        Assert.Equal((null, Graphic.DefaultMaterial), (image.Paint.AlphaTexture, image.Paint.Material));

        AlphaSplitSettings.ALPHA_SPLIT_FOR_ANDROID = true;
        image.MarkMaterial();
        Step();
        Assert.Equal((image.sprite.AlphaTexture, Image.SplitAlphaMaterial), (image.Paint.AlphaTexture, image.Paint.Material));
    }

    [Fact]
    public void Users_of_one_alpha_texture_share_a_material_until_the_last_has_left()
    {
        var sprite = new Sprite(Texture.White) { AlphaTexture = new Texture(1, 1) };
        Image first = Put<Image>(), second = Put<Image>(), other = Put<Image>();
        (first.Sprite, second.Sprite, other.Sprite) = (sprite, sprite, new Sprite(Texture.White) { AlphaTexture = new Texture(1, 1) });
        Array.ForEach([first, second, other], image => image.Owner.Add<SplitAlpha>());
        Step();
        // Kept in a variable because first loses this material with its sprite. The material must
        // outlive that, as second still uses it, and go once second is destroyed.
        Material shared = first.Material!;
        Assert.Same(shared, second.Material);
        Assert.Same(other.Sprite.AlphaTexture, other.Material!.GetTexture("_AlphaTex"));

        first.Sprite = null;
        Step();
        Assert.False(EngineObject.Missing(shared));

        EngineObject.Destroy(second.Owner);
        Step(2);
        Assert.True(EngineObject.Missing(shared));
    }

    [Fact]
    public void A_grey_button_tree_takes_no_clicks_and_spares_plain_texts_and_hidden_children()
    {
        var button = Put<OImage>().Owner.Add<Button>();
        var press = button.Owner.Add<UIButtonScale>();
        Graphic own = Put<OText>(parent: button), plain = Put<Text>(parent: button), hidden = Put<OImage>(parent: button);
        hidden.Owner.Active = false;

        Utils.SetBtnSceneObjectGreyState(button.Owner, isGrey: true);

        Assert.Equal((false, false), (button.IsEnabled, press.IsEnabled));
        Assert.Equal([true, false, false], new[] { own, plain, hidden }.Select(graphic => graphic.RenderMaterial.IsGrey()));
    }

    [Fact]
    public void Skeletons_get_one_grey_copy_and_stand_still()
    {
        Material normal = UiShaders.NewMaterial(UiShaders.Grey);
        SkeletonGraphic first = Put<SkeletonGraphic>(), second = Put<SkeletonGraphic>();
        first.Material = normal;
        Utils.SetSpineGraphicGrey(true, first.Owner, normal);
        Material copy = first.Material!;

        // The skeleton first is already grey, so this call must find the same copy for it, while
        // normal itself stays ungrey for later use.
        Utils.SetBtnSceneObjectGreyStateChildWithSpine(Canvas.Owner, true, first.Owner, normal, second.Owner, normal);
        Assert.Same(copy, first.Material);
        Assert.Equal((true, true, true, false), (copy.IsGrey(), second.Material!.IsGrey(), second.IsFrozen, normal.IsGrey()));

        // Here true brings back the normal material, yet the skeleton stays frozen.
        Utils.SetBtnSpineGreyStateChildWithSpine(Canvas.Owner, true, second.Owner, normal);
        Assert.Equal((normal, true), (second.Material, second.IsFrozen));
    }
}
