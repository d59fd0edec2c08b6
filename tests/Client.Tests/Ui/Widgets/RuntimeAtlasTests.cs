/*
 * Checks an atlas that is filled at run time: a picture that is asked for gets a cell in a shared
 * texture, and its sprite is named after bundle, picture and cell. The constructor ships the
 * pictures, Configure ships the cell size ahead of the first request, Ask makes an image and
 * requests a picture, and Show also waits for it to arrive. An image holds the transparent sprite
 * until its picture is there, which is why the tests compare with Clear.
 */
using System.Text;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Velquin.Testing;

namespace Client.Tests;

/// <summary>The bundle "Item" holds the pictures "0" to "39", of 16 by 12 pixels, and "wide", which is too large.</summary>
public sealed class RuntimeAtlasTests : WidgetTest
{
    public RuntimeAtlasTests()
    {
        var items = new BundleWriter("dynatlases/item");
        for (int number = 0; number < 40; number++)
            items.AddFile($"{number}", "texture", Painted(16, 12, (x, y) => x + y < 4 ? Color.White : ColorOf(number)).EncodePng());
        items.AddFile("wide", "texture", new Texture(17, 12).EncodePng());
        ShipBundle(items.Name, Enciphered(items.Name, items.ToBytes()));
    }

    private static Sprite Clear => CommonTransparentTexture.GetTransparentSprite();

    [Fact]
    public void The_atlas_grows_and_every_image_keeps_its_picture()
    {
        Window.Open("Test", 330, 150, offscreen: true);
        Configure();
        DynamicAtlasImage first = Show(0);
        // A cell is the picture plus one pixel of spacing: 4 * 17 + 1 = 69 for a first grid of
        // four columns. The 37 pictures below exceed 6 * 6, and seven cells each way give the 120
        // by 92 of the raw image.
        Assert.Equal((new Rect(1, 1, 16, 12), 69), (SpriteOf(first).Rect, SpriteOf(first).Texture.Width));

        DynamicAtlasImage[] all = [first, .. Enumerable.Range(1, 36).Select(Show)];
        Put<ORawImage>(200, 20, 120, 92).Texture = SpriteOf(first).Texture;
        Pass(0.4);

        Assert.Equal("DynamicAtlas.Item.3", Assert.Single(all.Select(image => SpriteOf(image).Texture).Distinct()).Name);
        StoredPicture.AssertMatches("runtime-atlas", Picture.Capture());
    }

    [Theory]
    [InlineData(4, "Item.16@[0,4]")]
    [InlineData(5, "Item.16@[0,2]")]
    public void A_full_atlas_uses_the_longest_unasked_cell_again_only_when_five_are_unused(int unused, string placed)
    {
        Configure();
        DynamicAtlasImage[] shown = [.. Enumerable.Range(0, 16).Select(Show)];
        DynamicAtlasImage twin = Show(0);
        Show(1).ReturnBack();
        // One image more than the unused count is destroyed, because twin still holds picture 0.
        // Picture 1 was asked for again, which makes 2 the longest unasked: with five unused its
        // cell [0,2] is taken, with four the atlas grows and gives [0,4].
        foreach (DynamicAtlasImage image in shown[..(unused + 1)])
            EngineObject.DestroyNow(image.Owner);

        Sprite added = SpriteOf(Show(16));

        Assert.Equal(placed, added.Name);
        Assert.Equal((Color32)ColorOf(16), (Color32)added.Texture.GetPixel((int)added.Rect.XMax - 1, (int)added.Rect.YMin));
        Assert.Equal("Item.0@[0,0]", SpriteOf(twin).Name);
        Assert.StartsWith("Item.2@", SpriteOf(Show(2)).Name);
    }

    [Fact]
    public void A_request_that_was_replaced_while_the_configuration_loaded_takes_no_cell()
    {
        Configure();
        DynamicAtlasImage image = Ask("0");

        image.ResetDynamicSprite("1");
        Step(20);

        // Had the replaced request taken a cell, picture 1 would not be at [0,0].
        Assert.Equal("Item.1@[0,0]", SpriteOf(image).Name);
    }

    [Fact]
    public void Requests_wait_for_creation_and_for_a_later_preload()
    {
        // The line with # is skipped and the first Item line counts: with cells of 8 by 8 the
        // picture would be refused for its size. That line has no flags, and the image stays clear
        // until PreloadBundle.
        Configure("# Item:1,1\r\nItem:16,12\r\nItem:8,8,true,true\r\n");
        Canvas.Owner.Active = false;
        DynamicAtlasImage image = Ask("3");
        Canvas.Owner.Active = true;
        Step(20);
        Assert.Same(Clear, SpriteOf(image));

        DynamicAtlasImageManager.GetInstance().PreloadBundle("Item");
        Step(20);

        Assert.Equal("Item.3@[0,0]", SpriteOf(image).Name);
    }

    [Fact]
    public void A_fade_that_is_cut_short_leaves_the_next_sprite_opaque()
    {
        Configure();
        DynamicAtlasImage image = Ask("0");
        Pass(0.1);
        image.ResetDynamicSprite("0");
        Assert.InRange(image.HostImage!.Color.A, 0.2f, 0.8f);

        image.AnimationFlags = 1;
        image.ResetDynamicSprite("1");
        Step(20);

        Assert.Equal(1, image.HostImage.Color.A);
    }

    [Theory]
    [InlineData("Item:16,12,true,true", "lost", "[DynAtlas]Load Error, Retry:Item.lost", 8)]
    [InlineData("Item:16,12,true,true", "wide", "Dynamic atlas 'Item.wide' texture must be (16*12)", 1)]
    [InlineData("Item:0,x,true,true", "0", "atlas_conf.txt", 2)]
    [InlineData("", "0", "Can not find bundle conf:Item, Please check 'Preload/DynAtlasConf/atlas_conf.txt'", 1)]
    public void What_cannot_be_loaded_is_logged_and_stays_clear(string configuration, string name, string error, int times)
    {
        Configure(configuration);
        DynamicAtlasImage image = Ask(name);

        Step(60);

        Assert.Equal((times, Clear), (TakeErrors(error), SpriteOf(image)));
    }

    /// <summary>
    /// Gives 4 * 3 * 4 = 48 different colours, enough for 40 pictures; white would be number 47, so
    /// it stays free for the marked corner. Number 16 gives red 0.25, green 0.5 and blue 1/3.
    /// </summary>
    private static Color ColorOf(int number) => new(0.25f + number % 4 / 4f, number / 4 % 3 / 2f, number / 12 / 3f);

    private static Sprite SpriteOf(DynamicAtlasImage image) => image.HostImage!.Sprite!;

    private static void Configure(string lines = "Item:16,12,true,true")
    {
        var bundle = new BundleWriter("preload/dynatlasconf");
        bundle.Add("atlas_conf.txt", new TextFile(Encoding.UTF8.GetBytes(lines)));
        ShipBundle(bundle.Name, Enciphered(bundle.Name, bundle.ToBytes()));
    }

    private DynamicAtlasImage Ask(string name)
    {
        int place = Canvas.Transform.ChildCount;
        // Eight to a row, so that the images do not overlap: place 8 begins the second row at x =
        // 4, y = 94.
        var image = Put<OImage>(4 + place % 8 * 24, 120 - place / 8 * 26, 16, 12).Owner.Add<DynamicAtlasImage>();
        image.ResetDynamicSprite(name);
        return image;
    }

    private DynamicAtlasImage Show(int number)
    {
        DynamicAtlasImage image = Ask($"{number}");
        StepUntil(() => SpriteOf(image) != Clear);
        Step();
        return image;
    }
}
