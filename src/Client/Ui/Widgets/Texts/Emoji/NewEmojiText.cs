/*
 * Replaces bracket mark-up by what the layout can handle: a link by its address, a picture by a
 * quad tag. ParseText does this and notes where each one stands, counted in UTF-16 units of the
 * output; FillMesh takes four vertices for each unit to find corners, colours, click boxes and
 * underlines. It only marks the images stale, and the next EachFrame lays them over the quads and
 * calls EmojiFillHandler. Clicks are tested against the boxes of the last mesh. Measuring and
 * meshing call ParseText first, since font size or colour may have changed after the text was set.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>
/// A text with links, <c>[7#Tom]</c>, and pictures, <c>[0x02|48|32=face_5]</c>, which scripts fill. Any other bracket stays as it is.
/// </summary>
public sealed partial class NewEmojiText : Text, IPointerClick
{
    /// <summary>In font sizes: how far pictures and underlines lie below the baseline, and how thick those are.</summary>
    private const float PictureDrop = 0.3f, UnderlineDrop = 0.18f, UnderlineThickness = 0.07f;

    /// <summary>A table of pictures. The texts do not read it.</summary>
    [ForScripts]
    public static readonly Dictionary<string, TableInfo> mSpriteDict = [];

    private static readonly TextGenerator UnderlineGlyph = new();

    /// <summary>Gets each picture's image and its custom string.</summary>
    public Action<Image, string, TableInfo?>? EmojiFillHandler = FillFromTable;

    /// <summary>Gets the link's address.</summary>
    public Action<string>? HyperLinkClick;

    /// <summary>Called for a click beside every link.</summary>
    public Action? OutHyperLinkClick;
    public bool NeedUnderLine = true;

    // A copy gets copies of them, which it must be able to take down.
    [Authored]
    private List<Image> mImageList = [];

    // By the place of their box in the output text.
    private readonly OrderedDictionary<int, EmojiInfo> mEmojiDict = [];
    private readonly List<HrefInfo> mHrefList = [];
    private readonly List<TextSpans.Piece> _pieces = [];
    /// <summary>
    /// What the last parse depended on. A picture without sizes takes the font size, and its link
    /// without colours takes the text's colour, so a change of either needs a new parse.
    /// </summary>
    private (string? Text, int Size, Color Color) _parsed;
    private string mOutputText = "";
    private bool _areImagesStale;

    /// <summary>With its mark-up.</summary>
    public string text
    {
        get => base.Content;
        set
        {
            // Goes through the base, because this class's own Content leads back here and would
            // recurse without end.
            base.Content = value;
            ParseText();
        }
    }

    public float preferredWidth
    {
        get
        {
            ParseText();
            float width = LayoutGenerator.PreferredWidth(mOutputText, FontData);
            return HorizontalOverflow == HorizontalOverflow.Overflow ? width : Math.Min(width, RectTransform.Size.X);
        }
    }

    public float preferredHeight
    {
        get
        {
            ParseText();
            float height = LayoutGenerator.PreferredHeight(mOutputText, FontData with { Extents = new(AdjustedRect.Width, 0) });
            return VerticalOverflow == VerticalOverflow.Overflow ? height : Math.Min(height, RectTransform.Size.Y);
        }
    }

    public override string Content
    {
        get => text;
        set => text = value;
    }

    public override float PreferredWidth => preferredWidth;

    public override float PreferredHeight => preferredHeight;

    private int FontSize => Font.SizeOrDefault(Size);

    /// <summary>
    /// The colours stand before the address and take six hex digits after a "#" where they can:
    /// [7#C57360#Tom] has a colour and the address Tom. MatchResult.Parse reads the groups by
    /// number, so another capturing group in here would shift them.
    /// </summary>
    [GeneratedRegex(@"\[([\-{0,1}\d{0,}0-9A-Za-z]+)((\|[0-9]+){0,2})((#[0-9a-fA-F]{6}){0,2})(#[^=\]]+)?(=[^\]]+)?\]")]
    private static partial Regex mRegexTag { get; }

    /// <summary>Makes a player's words safe to show: they look the same, but hold no bracket or tag that takes effect.</summary>
    public static string Escape(string words) => words.Replace("[", "[\u200B").Replace("<", "<\u200B");

    public override void EachFrame()
    {
        if (_areImagesStale)
            ShowImages();
    }

    public override void Destroying()
    {
        EmojiFillHandler = null;
        HyperLinkClick = null;
        OutHyperLinkClick = null;
        foreach (EmojiInfo picture in mEmojiDict.Values)
            picture.Dispose();

        mHrefList.ForEach(link => link.Dispose());
    }

    public override void FillMesh(MeshBuilder mesh)
    {
        ParseText();
        FillWith(mesh, mOutputText);
        foreach ((int unit, EmojiInfo picture) in mEmojiDict)
        {
            // Cleared first, so that a picture whose quad was cut off has no corner. One at unit
            // 10 needs the vertices 40 to 43.
            picture.TexInfo.Pos = null;
            if (4 * unit >= mesh.VertexCount)
                continue;

            // Vertex 3 is the quad's lower left. At font size 20 the picture starts 6 units below
            // it.
            Vector3 corner = mesh[4 * unit + 3].Position - Vector3.UnitY * PictureDrop * FontSize;
            picture.TexInfo.Pos = corner;
            // With all four vertices in one point the quad covers nothing, and only the image
            // shows there.
            foreach (ref UiVertex vertex in mesh.Vertices.Slice(4 * unit, 4))
                vertex.Position = corner;
        }

        foreach (HrefInfo link in mHrefList)
        {
            // Needs the loop above to be done, because a picture's link takes its box from the
            // corner found there.
            ComputeBoundsInfo(link);
            TwoColorGradient(mesh, link);
            if (NeedUnderLine)
                DrawUnderLine(mesh, link);
        }

        _areImagesStale = true;
    }

    public void OnPointerClick(PointerEvent eventData)
    {
        Transform.TryScreenToLocal(eventData.Position, eventData.PressCamera, out Vector2 point);
        if (mHrefList.Find(link => link.Boxes.Exists(box => box.Contains(point))) is { } clicked)
            HyperLinkClick?.Invoke(clicked.Url);
        else
            OutHyperLinkClick?.Invoke();
    }

    void IPointerClick.PointerClick(PointerEvent pointer) => OnPointerClick(pointer);

    private static void FillFromTable(Image image, string customInfo, TableInfo? table)
    {
        if (table is not null)
            UISpriteUtils.SetSprite(image, $"{table.Index}");
    }

    /// <summary>Does nothing while words, size and colour are the same, so that a new layout makes no picture blink.</summary>
    private void ParseText()
    {
        if (_parsed == (text, FontSize, Color))
            return;

        _parsed = (text, FontSize, Color);
        mEmojiDict.Clear();
        mHrefList.Clear();
        ClearChildrenImage();

        var bracket = new MatchResult();
        // Turns a place in the source into one in the output. In "Hi [7#Tom] [7#Al]" the first
        // link shrinks from 7 units to 3, so the second, at 11, lands at 11 - 4 = 7.
        int growth = 0;
        mOutputText = mRegexTag.Replace(text, match =>
        {
            bracket.Parse(match, FontSize);
            string shown = Read(bracket, match.Index + growth) ?? match.Value;
            growth += shown.Length - match.Length;
            return shown;
        });
    }

    /// <summary>Notes a link or a picture at that place of the output, and answers what stands there for it.</summary>
    private string? Read(MatchResult bracket, int at)
    {
        bool isLink = bracket.Type == EmojiType.HyperLink;
        if (!isLink && bracket.Type != EmojiType.Texture)
            return null;

        if (bracket.Url != "")
        {
            // Both ends are inclusive: "Tom" at unit 3 has the vertices 12 to 23. A picture's link
            // spans one unit, whose four vertices are the quad.
            mHrefList.Add(new HrefInfo
            {
                Url = bracket.Url,
                IsShowUnderline = isLink,
                StartIndex = 4 * at,
                EndIndex = 4 * (at + (isLink ? bracket.Url.Length : 1)) - 1,
                UpColor = bracket.GetColor(Color),
                DownColor = bracket.GetGradientColor(Color),
            });
        }

        if (isLink)
            return bracket.Url;

        var placement = new TextureInfo { Index = mEmojiDict.Count, CustomInfo = bracket.CustomInfo };
        mEmojiDict.Add(at, new EmojiInfo { Type = bracket.Type, Width = bracket.Width, Height = bracket.Height, TexInfo = placement });
        // The tag's width is a ratio to its size: 48 by 32 gives size 32 and width 1.50.
        // Invariant, because a decimal comma of the player's culture would spoil the tag.
        return FormattableString.Invariant($"<quad size={bracket.Height} width={(float)bracket.Width / bracket.Height:f2} />");
    }

    private void ComputeBoundsInfo(HrefInfo link)
    {
        link.Boxes.Clear();
        link.UnderLineRectList.Clear();
        if (mEmojiDict.TryGetValue(link.StartIndex / 4, out EmojiInfo? picture))
        {
            if (picture.TexInfo.Pos is { } corner)
                link.Boxes.Add(new Rect(corner.X, corner.Y, picture.Width, picture.Height));

            return;
        }

        // At least one pixel thick, or the line could vanish in small text: with one pixel per
        // unit, font size 10 gives 0.7, which is raised to 1.
        float thickness = Math.Max(UnderlineThickness * FontSize, 1 / PixelsPerUnit);
        TextSpans.Find(DrawGenerator, link.StartIndex / 4, link.EndIndex / 4, PixelsPerUnit, _pieces);
        foreach ((Rect box, float baseline) in _pieces)
        {
            link.Boxes.Add(box);
            link.UnderLineRectList.Add(new Rect(box.X, baseline - UnderlineDrop * FontSize - thickness, box.Width, thickness));
        }
    }

    private void TwoColorGradient(MeshBuilder mesh, HrefInfo link)
    {
        // The limit is the count of laid-out glyphs and not of the mesh's vertices, since
        // underlines of earlier links are in the mesh by now and a cut-off link would colour them.
        // Vertices 0 and 1 of a glyph are its top.
        for (int vertex = link.StartIndex; vertex <= link.EndIndex && vertex < 4 * DrawGenerator.VisibleCount; vertex++)
            mesh[vertex].Color = vertex % 4 < 2 ? link.UpColor : link.DownColor;
    }

    /// <summary>Its ink is the middle of a large "_", so it is drawn with the glyphs, in one call.</summary>
    private void DrawUnderLine(MeshBuilder mesh, HrefInfo link)
    {
        UnderlineGlyph.Populate("_", new TextSettings { Font = Font, Size = 64 }, this);
        // The midpoint of two opposite corners. Both ends of the quad get this one point, so it is
        // filled evenly at any length.
        Vector2 ink = (UnderlineGlyph.Vertices[0].Uv + UnderlineGlyph.Vertices[2].Uv) / 2;
        foreach (Rect piece in link.UnderLineRectList)
            mesh.AddQuad(piece.Min, piece.Max, link.DownColor, ink, ink);
    }

    private void ClearChildrenImage()
    {
        // Scaled to nothing and not destroyed, so that GetImage can hand the same objects out
        // again.
        foreach (Image image in mImageList)
            image.Transform.LocalScale = Vector3.Zero;
    }

    private void ShowImages()
    {
        // Reset before the handlers run, so that a fill which one of them causes is not forgotten.
        _areImagesStale = false;
        ClearChildrenImage();

        // By index, because a handler may set another text.
        for (int index = 0; index < mEmojiDict.Count; index++)
        {
            EmojiInfo picture = mEmojiDict.GetAt(index).Value;
            // Pictures stand in text order, so those after a cut-off one are cut off too. If a
            // handler has set another text, its pictures have no corner until the next mesh, and
            // the loop ends here as well.
            if (picture.TexInfo.Pos is not { } corner)
                break;

            Image image = GetImage(index);
            image.Transform.LocalScale = Vector3.One;
            image.RectTransform.SizeDelta = new Vector2(picture.Width, picture.Height);
            image.Transform.LocalPosition = corner;
            picture.TexInfo.Img = image;
            // Runs at each showing, because a reused image may still hold what an earlier picture
            // put there.
            EmojiFillHandler?.Invoke(image, picture.TexInfo.CustomInfo, picture.Table);
        }
    }

    private Image GetImage(int index)
    {
        if (index < mImageList.Count && mImageList[index] != null)
            return mImageList[index];

        var image = new SceneObject($"Emoji_{index}").Add<Image>();
        image.TakesPointer = false;
        image.Transform.SetParent(Transform, keepWorld: false);
        // Makes the position that ShowImages sets the image's lower left corner.
        image.RectTransform.Pivot = Vector2.Zero;
        if (index < mImageList.Count)
            mImageList[index] = image;
        else
            mImageList.Add(image);

        return image;
    }
}
