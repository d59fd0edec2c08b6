using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>
/// A text with icons, <c>&lt;icon name=PATH w=2 h=2 n=EVENT p=PARAMETER/&gt;</c>, and underlines,
/// <c>&lt;material=underline c=#FFDD94 h=1 n=EVENT p=PARAMETER&gt;words&lt;/material&gt;</c>. Those with an event can be clicked.
/// </summary>
public sealed partial class RichText : Text, IPointerClick
{
    private const char Gap = '\u00A0', BreakPoint = '\u200B';
    private const int LongestGap = 256;

    /// <summary>An aid for authors: covers what can be clicked in blue.</summary>
    public bool isShowClickArea;

    // A copy gets copies of them, which it must be able to take down.
    [Authored]
    private List<SceneObject> _images = [];

    private readonly List<RichTextImageInfo> imageInfoList = [];
    private readonly List<RichTextEvent> eventList = [];
    private readonly List<TextSpans.Piece> _pieces = [];
    private readonly RichTextParser richTextParser = new();
    private Action<string, string?>? clickAction;
    private bool isImageDirty;

    public string text
    {
        get => Content;
        set => Content = value;
    }

    public override float PreferredWidth => LayoutGenerator.PreferredWidth(WithGaps(icons: null), FontData);

    public override float PreferredHeight =>
        LayoutGenerator.PreferredHeight(LaidOut([]), FontData with { Extents = new(AdjustedRect.Width, 0) });

    // The look-ahead refuses a tag without an end before the groups can try every way of sharing it.
    [GeneratedRegex(@"<icon name=(?=(?>[^>]*)(?<=/)>)([^>\s]+)([^>]*)/>")]
    private static partial Regex imageTagRegex { get; }

    public override void EachFrame()
    {
        if (!isImageDirty)
            return;

        isImageDirty = false;
        _images.ForEach(image => RichTextResourceManager.Instance.SetPoolObject(RichTextResourceType.Image, image));
        _images.Clear();
        foreach (RichTextImageInfo info in imageInfoList)
            PlaceImage(info.name, info.position, info.size, info.color);

        foreach (RichTextEvent area in isShowClickArea ? eventList : [])
            PlaceImage("", FromCentre(area.rect.Center), area.rect.Size, new Color(0, 0, 1, 1));
    }

    public override void Destroying() => clickAction = null;

    public override void FillMesh(MeshBuilder mesh)
    {
        imageInfoList.Clear();
        eventList.Clear();
        string laidOut = LaidOut(imageInfoList);
        FillWith(mesh, laidOut);
        PlaceIcons();
        richTextParser.Parse(laidOut, out List<RichTextTag> tags);
        foreach (RichTextUnderlineTag underline in tags.OfType<RichTextUnderlineTag>())
            ApplyUnderlineEffect(underline);

        isImageDirty = true;
    }

    /// <summary>The listener gets the event's name and parameter.</summary>
    public void SetListener(Action<string, string?>? listener) => clickAction = listener;

    public void OnPointerClick(PointerEvent eventData)
    {
        if (Transform.TryScreenToLocal(eventData.Position, eventData.PressCamera, out Vector2 point)
            && eventList.FindLast(area => area.rect.Contains(point)) is { } clicked)
        {
            clickAction?.Invoke(clicked.name, clicked.parameter);
        }
    }

    void IPointerClick.PointerClick(PointerEvent pointer) => OnPointerClick(pointer);

    /// <summary>The text as it is drawn. Where lines do not wrap, an icon that would end beyond the edge still begins the next.</summary>
    private string LaidOut(List<RichTextImageInfo> icons)
    {
        string text = WithGaps(icons);
        if (HorizontalOverflow == HorizontalOverflow.Wrap)
            return text;

        float edge = RectTransform.Rect.XMax * PixelsPerUnit + 0.5f;
        foreach (RichTextImageInfo icon in icons)
        {
            DrawGenerator.Populate(text, SettingsFor(RectTransform.Size), this);
            int breakPoint = icon.startVertex / 4 - 1;
            int end = icon.startVertex + icon.vertexLength;
            bool beginsLine = breakPoint == 0 || text[breakPoint - 1] == '\n';
            if (!beginsLine && end <= 4 * DrawGenerator.VisibleCount && DrawGenerator.Vertices[end - 2].Position.X > edge)
                text = $"{text[..breakPoint]}\n{text[(breakPoint + 1)..]}";
        }

        return text;
    }

    /// <summary>The text with a gap for each icon. A line may break on either side of a gap, and never inside.</summary>
    private string WithGaps(List<RichTextImageInfo>? icons)
    {
        float gapWidth = LayoutGenerator.PreferredWidth($"{Gap}", FontData);
        int growth = 0;
        return imageTagRegex.Replace(Content, tag =>
        {
            var icon = new RichTextImageInfo { name = tag.Groups[1].Value };
            RichTextTagParser.ReadAttributes(tag.Groups[2].Value, icon.SetValue);
            icon.size = new Vector2(icon.widthScale, icon.heightScale) * Font.SizeOrDefault(Size) / 2;
            int count = Math.Clamp((int)MathF.Ceiling(icon.size.X / gapWidth), 0, LongestGap);
            icon.startVertex = 4 * (tag.Index + growth + 1);
            icon.vertexLength = 4 * count;
            icons?.Add(icon);
            growth += count + 2 - tag.Length;
            return BreakPoint + new string(Gap, count) + BreakPoint;
        });
    }

    private void PlaceIcons()
    {
        int shown = 4 * DrawGenerator.VisibleCount;
        imageInfoList.RemoveAll(icon => icon.startVertex >= shown);

        // Backwards, so that of two that overlap the earlier one takes the click.
        for (int index = imageInfoList.Count - 1; index >= 0; index--)
        {
            RichTextImageInfo icon = imageInfoList[index];
            Vector2 onBaseline = DrawGenerator.Vertices[icon.startVertex].Position.To2D() / PixelsPerUnit;
            Vector2 centre = onBaseline + new Vector2(icon.size.X / 2, Font.SizeOrDefault(Size) / 4f);
            icon.position = FromCentre(centre);
            AddEvent(new Rect(centre - icon.size / 2, icon.size), icon.eventName, icon.eventParameter);
        }
    }

    private void ApplyUnderlineEffect(RichTextUnderlineTag tag)
    {
        // A line thinner than a pixel may fall between two rows of them.
        float thickness = tag.height > 0 ? Math.Max(tag.height, 1 / PixelsPerUnit) : 0;
        TextSpans.Find(DrawGenerator, tag.start, tag.end, PixelsPerUnit, _pieces);
        foreach ((Rect box, _) in _pieces)
        {
            Vector2 centre = FromCentre(new Vector2(box.Center.X, box.YMin - thickness / 2));
            imageInfoList.Add(new RichTextImageInfo { size = new Vector2(box.Width, thickness), position = centre, color = tag.color });

            // Icons alone leave a gap without glyphs, which has no height.
            float height = box.Height > 0 ? box.Height : Font.SizeOrDefault(Size);
            AddEvent(box with { Height = height }, tag.eventName, tag.eventParameter);
        }
    }

    private void AddEvent(Rect area, string? name, string? parameter)
    {
        if (!string.IsNullOrEmpty(name))
            eventList.Add(new RichTextEvent { rect = area, name = name, parameter = parameter });
    }

    private Vector2 FromCentre(Vector2 local) => local - RectTransform.Rect.Center;

    private void PlaceImage(string? path, Vector2 position, Vector2 size, Color color)
    {
        Image image = RichTextResourceManager.Instance.GetPoolObject(RichTextResourceType.Image)!.Get<Image>()!;
        _images.Add(image.Owner);
        image.Transform.SetParent(Transform, keepWorld: false);
        image.Transform.LocalScale = Vector3.One;
        image.RectTransform.AnchoredPosition3D = position.To3D();
        image.RectTransform.SizeDelta = size;
        image.Color = color;
        RichTextResourceManager.Instance.SetSprite(path, image);
    }
}
