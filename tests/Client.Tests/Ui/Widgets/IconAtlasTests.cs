/*
 * Tests how an icon name is looked up in an atlas and put on an image, and how greying, missing
 * icons and racing loads affect what is shown. The constructor ships one bundle and a
 * configuration, runs the preload to its end and leaves _image showing Coin, so each test starts
 * from a loaded state. The tests then change the image through UISpriteUtils or UISpriteHelper and
 * mostly read the outcome from Shown, which takes a step first.
 */
using System.Text;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;

namespace Client.Tests;

public sealed class IconAtlasTests : WidgetTest
{
    private readonly OImage _image;

    public IconAtlasTests()
    {
        var bundle = new BundleWriter("artres/updateicon");
        AssetAddress sheet = bundle.AddFile("things.sheet", "texture", new Texture(8, 8).EncodePng());
        using (SceneObject.Authoring())
        {
            var atlas = Make<AtlasSaveInfo>();
            atlas.m_mat = bundle.Add("material", UiShaders.NewMaterial(UiShaders.Grey));
            atlas.m_sprites = [.. IconNames.Select(name => bundle.AddPart(name, "sprite", sheet).GiveTo(new Sprite(Texture.White)))];
            bundle.Add("things", atlas.Owner);
        }
        // The list holds lost, an empty entry and things, but the bundle has an atlas for things
        // alone; the preload must log exactly two errors.
        bundle.Add("files", new TextFile(Encoding.UTF8.GetBytes("lost||things")));
        ShipBundle(bundle.Name, Enciphered(bundle.Name, bundle.ToBytes()));
        // Coin is mapped twice and the later value has to win, since lost has no atlas. Key stays
        // mapped to lost for the case of a missing atlas.
        Ship(UISpriteHelper.IconConfigPath, """{ "Coin": "lost", "Gem": "things", "Key": "lost", "Coin": "things" }""");

        Finish(UISpriteHelper.PreLoad());
        Assert.Equal(2, TakeErrors("读取saveinfo为空："));
        UISpriteHelper.GetAtlasSaveInfo("things")!.GetSprite("Coin")!.Texture.Name = "things";
        _image = Put<OImage>();
        UISpriteUtils.SetSprite(_image, "Coin");
    }

    private (string Icon, bool IsGrey) Shown
    {
        get
        {
            Step();
            return (_image.sprite!.Name, _image.Paint.Material!.HasKeyword(UiShaders.GreyKeyword));
        }
    }

    [Fact]
    public void An_icon_that_cannot_be_found_changes_nothing()
    {
        UISpriteUtils.SetSprite(_image, "Unknown");
        UISpriteUtils.SetSprite(_image, "Key");

        // Unknown is absent from the configuration, while Key is there but points to an atlas that
        // was not loaded; the two log different messages.
        ExpectError("atlasInfoMap not have lost");
        Assert.Contains(Logged, entry => entry.Text.Contains("no icon \"Unknown\""));
        Assert.Equal(("Coin", false), Shown);
    }

    [Fact]
    public void Grey_outlasts_a_change_of_icon_and_can_be_ended_both_ways()
    {
        UISpriteUtils.SetGray(_image, true);
        UISpriteUtils.SetSprite(_image, "Gem");
        Assert.Equal(("Gem", true), Shown);

        UISpriteUtils.SetGray(_image, false);
        Assert.Equal(("Gem", false), Shown);

        UISpriteUtils.SetGray(_image, true);
        Step();
        UISpriteHelper.ResetGray(_image);
        Assert.False(Shown.IsGrey || UISpriteUtils.IsGray(_image));

        UISpriteUtils.SetSprite(_image, "Coin");
        // Ending grey takes away the keyword, not the shader: the atlas material uses the Grey
        // shader for coloured icons too.
        Assert.Equal(UiShaders.Grey, _image.material!.Shader!.Name);
    }

    [Fact]
    public void An_icon_that_loads_during_a_change_of_scene_still_arrives()
    {
        UISpriteHelper.SetSpriteByPath("ArtRes/UpdateIcon/Gem", _image);
        RoutineProxy.StopAll();
        StepUntil(() => _image.sprite!.Name == "Gem");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_icon_that_loads_more_slowly_does_not_come_over_the_one_that_was_set_after_it(bool byName)
    {
        UISpriteHelper.SetSpriteByPath(Coin, _image);
        if (byName)
            UISpriteUtils.SetSprite(_image, "Gem");
        else
            UISpriteHelper.SetSpriteByPath("ArtRes/UpdateIcon/Gem", _image);

        Idle();
        Assert.Equal(("Gem", false), (_image.sprite!.Name, InMemory.Contains(Icons)));
    }
}
