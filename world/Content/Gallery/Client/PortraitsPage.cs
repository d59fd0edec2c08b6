using Engine.Assets;
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>Heads that are built in or come from the file host, pictures by address, the guilds' flags and a thumbnail.</summary>
internal static class PortraitsPage
{
    private const int BlockSide = 8, Blocks = 30;

    [Page(Chapter.Client, "Portraits",
        "A portrait is fetched once and then comes from the disk. What cannot be had leaves the placeholder.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<PortraitsDemo>();
        var heads = page.Card("Heads by address", 0, 0, columns: 3);
        demo.Heads = [.. ((string[])["Built in", "From the host", "Not round", "Missing there", "No address"]).Select((caption, index) =>
        {
            heads.Label("Caption", caption, TextStyle.Muted).At(index * 155, 180, 155, 24).Centered();
            heads.Skin("Ground", "disc").Sized(124, 124).Around(77 + index * 155, 100).Tinted(Palette.Line).Shown(index != 2);
            return heads.Block("Head", Color.White).Sized(120, 120).Around(77 + index * 155, 100).Add<HeadImage>();
        })];
        demo.Heads[2].round = false;

        var web = page.Card("Any picture of the host", 0, 1);
        demo.Picture = web.Block("Picture", Color.White).Sized(150, 150).Around(117, 100).Shown(false).Add<UICdnImage>();
        demo.Picture.LoadByRawUrl = false;
        demo.Result = web.Note("");

        var flags = page.Card("Guild flags", 1, 1).InGrid(54, 72, spacing: 2, padding: 2);
        demo.Flags = [.. Enumerable.Range(0, 12).Select(_ => flags.Block("Flag", Color.White).With(flag => flag.KeepAspect = true))];

        var card = page.Card("ASTC thumbnail", 2, 1);
        var thumbnail = card.Child("Thumbnail").Sized(180, 180).Around(117, 100).Add<ImageThumbHolder>();
        thumbnail.IsEnabled = false;
        thumbnail._imageData = Catalog.Add("Gallery/Portraits/Mosaic", new TextFile(Mosaic()));
        card.Note("Where the driver knows the format.");

        page.Knobs().Push("Other faces", ButtonKind.Lit).Calls(demo, nameof(demo.Next));
    }

    /// <summary>Blocks of one colour each are the one kind that needs no encoder.</summary>
    private static byte[] Mosaic()
    {
        Texture source = Catalog.PixelsOf(Sprites.Head(Figure.Dancer));
        const byte Side = BlockSide * Blocks;
        byte[] header = [0x13, 0xAB, 0xA1, 0x5C, BlockSide, BlockSide, 1, Side, 0, 0, Side, 0, 0, 1, 0, 0];
        return [.. header, .. Enumerable.Range(0, Blocks * Blocks).SelectMany(block =>
        {
            Color32 color = source.SampleBilinear((block % Blocks + 0.5f) / Blocks, (block / Blocks + 0.5f) / Blocks);
            return (byte[])[0xFC, 0xFD, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0, color.R, 0, color.G, 0, color.B, 0, color.A];
        })];
    }
}
