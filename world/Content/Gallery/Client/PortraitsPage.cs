/*
 * Builds the cards for portraits, a picture by address, guild flags and a thumbnail in ASTC form.
 * The elements are created blank and handed to PortraitsDemo, whose Next is called by the button.
 * The thumbnail alone gets its data here, from Mosaic, which turns a head into blocks of flat
 * colour.
 */
using Engine.Assets;
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>Heads that are built in or come from the file host, pictures by address, the guilds' flags and a thumbnail.</summary>
internal static class PortraitsPage
{
    /// <summary>
    /// The mosaic's side in pixels is their product, 240. Mosaic holds it in a constant byte, so 32
    /// blocks, or 256 pixels, would not compile.
    /// </summary>
    private const int BlockSide = 8, Blocks = 30;
    private const float HeadStep = 155;

    [Page(Chapter.Client, "Portraits",
        "A portrait is fetched once and then comes from the disk. What cannot be had leaves the placeholder.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<PortraitsDemo>();
        var heads = page.Card("Heads by address", 0, 0, columns: 3);
        // The captions name the cases but set nothing beyond the text, so the demo has to treat
        // the heads in this same order for them to be true.
        demo.Heads =
        [
            Head(heads, 0, "Built in", isRound: true),
            Head(heads, 1, "From the host", isRound: true),
            Head(heads, 2, "Not round", isRound: false),
            Head(heads, 3, "Missing there", isRound: true),
            Head(heads, 4, "No address", isRound: false),
        ];

        var web = page.Card("Any picture of the host", 0, 1);
        // Hidden at first, so no white square stands there before a picture has come.
        demo.Picture = web.Block("Picture", Color.White).Sized(150, 150).AboveNote().Shown(false).Add<UICdnImage>();
        demo.Picture.LoadByRawUrl = false;
        demo.Result = web.Note("");

        var flags = page.Card("Guild flags", 1, 1).InGrid(54, 72, spacing: 2, padding: 2);
        // The spread creates the twelve blocks now, and the demo keeps them in grid order.
        demo.Flags = [.. Enumerable.Range(0, 12).Select(_ => flags.Block("Flag", Color.White).With(flag => flag.KeepAspect = true))];

        var card = page.Card("ASTC thumbnail", 2, 1);
        var thumbnail = card.Child("Thumbnail").Sized(180, 180).AboveNote().Add<ImageThumbHolder>();
        // Switched off before its data is set, and this page does not switch it on again.
        thumbnail.IsEnabled = false;
        thumbnail._imageData = Catalog.Add("Gallery/Portraits/Mosaic", new TextFile(Mosaic()));
        card.Note("If the driver knows the format.");

        page.Knobs().Push("Other faces", ButtonKind.Lit).Calls(demo, nameof(demo.Next));
    }

    private static HeadImage Head(RectTransform card, int index, string caption, bool isRound)
    {
        // Five columns of 155 take 775 in width. The ground is 128 wide and the head 120, which
        // leaves a rim of 4 around it.
        var column = card.Child(caption).At(index * HeadStep, 0, HeadStep, 200);
        column.Label("Caption", caption, TextStyle.Muted).At(0, 180, HeadStep, 24).Centered();
        column.Skin("Ground", isRound ? "disc" : "portrait-back").Sized(128, 128).Tinted(isRound ? Palette.Line : Color.White);
        return column.Block("Head", Color.White).Sized(120, 120).Add<HeadImage>().With(head => head.round = isRound);
    }

    /// <summary>Blocks of one colour each are the one kind that needs no encoder.</summary>
    private static byte[] Mosaic()
    {
        Texture source = Catalog.PixelsOf(Sprites.Head(Figure.Dancer));
        const byte Side = BlockSide * Blocks;
        // Each side is followed by two zero bytes because a size takes three bytes here, lowest
        // first; a side above 255 would need the next one too.
        byte[] header = [0x13, 0xAB, 0xA1, 0x5C, BlockSide, BlockSide, 1, Side, 0, 0, Side, 0, 0, 1, 0, 0];
        // The blocks run row by row. With 16 bytes for the header and 16 for each of the 900
        // blocks, the file has 14416 bytes.
        return [.. header, .. Enumerable.Range(0, Blocks * Blocks).SelectMany(block =>
        {
            // Half a block is added to sample at the centre: block 31 is column 1 of row 1, so it
            // reads at 1.5 / 30 = 0.05 both ways.
            Color32 color = source.SampleBilinear((block % Blocks + 0.5f) / Blocks, (block / Blocks + 0.5f) / Blocks);
            // Eight bytes are the same in each block and eight carry the colour, each channel
            // after a zero byte.
            return (byte[])[0xFC, 0xFD, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0, color.R, 0, color.G, 0, color.B, 0, color.A];
        })];
    }
}
