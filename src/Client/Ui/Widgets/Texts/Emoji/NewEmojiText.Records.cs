/*
 * Turns one match of the mark-up pattern into typed values, and holds the records that the text
 * keeps of its links and pictures. MatchResult.Parse decides whether a bracket is a link, a
 * picture or neither, and the text then copies its values into an HrefInfo, an EmojiInfo or both.
 * Those records are filled in two steps: places, sizes and colours while parsing, corners and
 * boxes whenever a mesh is built.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Engine.UI;

// What a parse finds.
public sealed partial class NewEmojiText
{
    public enum EmojiType { None, Emoji, HyperLink, Texture }

    /// <summary>One bracket: <c>[prefix|width|height#colour#colour#address=custom]</c>, all but the prefix optional.</summary>
    public sealed class MatchResult
    {
        private const string LinkColor = "#C57360", PicturePrefix = "0x02";

        /// <summary>Players write texts too, and must not be able to burst every reader's chat.</summary>
        private const int LargestSide = 1024;

        public int Width, Height;
        public string Prefix = "", CustomInfo = "", Url = "";
        public EmojiType Type;

        private string mUpColorStr = "", mDownColorStr = "";

        /// <summary>
        /// One instance serves all brackets of a text in turn, so each field must be set on each
        /// call, or a value of the bracket before would leak into this one. The group numbers are
        /// those of mRegexTag.
        /// </summary>
        public void Parse(Match match, int fontSize)
        {
            Prefix = match.Groups[1].Value;
            CaptureCollection sizes = match.Groups[3].Captures;
            // The first and the last number count: "|48|32" gives 48 by 32, "|48" a square of 48,
            // and none a square of the font size.
            Width = sizes.Count > 0 ? Side(sizes[0]) : fontSize;
            Height = sizes.Count > 0 ? Side(sizes[^1]) : fontSize;
            mUpColorStr = match.Groups[5].Captures.FirstOrDefault()?.Value ?? "";
            // A repeated group's value is its last capture, so a single colour serves for both top
            // and bottom.
            mDownColorStr = match.Groups[5].Value;
            Url = WithoutSign(match.Groups[6]);
            CustomInfo = WithoutSign(match.Groups[7]);

            // A prefix that reads as an int, such as "7" or "-1", makes a link. "0x02" does not
            // parse here and so reaches the next branch.
            if (int.TryParse(Prefix, CultureInfo.InvariantCulture, out _))
            {
                CustomInfo = Url;
                mUpColorStr = LinkColor;
                mDownColorStr = LinkColor;
                Type = Url != "" ? EmojiType.HyperLink : EmojiType.None;
            }
            else if (Prefix == PicturePrefix)
            {
                // Positive sides matter to Read as well, which divides the width by the height.
                Type = CustomInfo != "" && Width > 0 && Height > 0 ? EmojiType.Texture : EmojiType.None;
            }
            else
            {
                Type = match.Success ? EmojiType.Emoji : EmojiType.None;
            }
        }

        public Color GetColor(Color textColor) => Color.TryParseHtml(mUpColorStr, out Color own) ? own : textColor;

        public Color GetGradientColor(Color textColor) => Color.TryParseHtml(mDownColorStr, out Color own) ? own : GetColor(textColor);

        public string GetHtmlString(Color textColor)
        {
            Color32 bytes = textColor;
            return mUpColorStr != "" ? mUpColorStr : Convert.ToHexString([bytes.R, bytes.G, bytes.B]);
        }

        public void Dispose()
        {
            Prefix = "";
            CustomInfo = "";
            Url = "";
            mUpColorStr = "";
            mDownColorStr = "";
        }

        /// <summary>
        /// Skips the "|". A side that overflows an int or exceeds the limit becomes 0, for which
        /// Parse refuses the picture: "|2000" leaves the bracket as text.
        /// </summary>
        private static int Side(Capture size) => int.TryParse(size.ValueSpan[1..], out int side) && side <= LargestSide ? side : 0;

        private static string WithoutSign(Group part) => part.Success ? part.Value[1..] : "";
    }

    /// <summary>An entry of <see cref="mSpriteDict"/>.</summary>
    [ForScripts]
    public sealed class TableInfo
    {
        public int Frame, Index;
    }

    /// <summary>Where a picture stands.</summary>
    public sealed class TextureInfo
    {
        public Image? Img;
        public int Index;

        /// <summary>Its lower left corner in the text's local space; null while it is cut off.</summary>
        public Vector3? Pos;
        public string CustomInfo = "";

        public void Dispose()
        {
            Img = null;
            Pos = null;
            CustomInfo = "";
        }
    }

    /// <summary>A picture.</summary>
    public sealed class EmojiInfo
    {
        public required TextureInfo TexInfo;
        public int Width, Height;
        public EmojiType Type;
        public TableInfo? Table;

        public void Dispose()
        {
            TexInfo.Dispose();
            Table = null;
        }
    }

    /// <summary>A link, on words or on a picture.</summary>
    public sealed class HrefInfo
    {
        /// <summary>One for each line.</summary>
        public readonly List<Rect> Boxes = [], UnderLineRectList = [];
        public string Url = "";
        public bool IsShowUnderline;
        public Color UpColor, DownColor;

        /// <summary>Its first and last vertex.</summary>
        public int StartIndex, EndIndex;

        public void Dispose()
        {
            Boxes.Clear();
            UnderLineRectList.Clear();
            Url = "";
        }
    }
}
