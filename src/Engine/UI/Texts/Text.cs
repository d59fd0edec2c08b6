using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;

namespace Engine.UI;

/// <summary>
/// Draws a string with glyphs made for the pixels of its canvas. Until effects have changed it, its mesh has one quad for each
/// UTF-16 unit, in the order of the <see cref="TextGenerator"/>.
/// </summary>
public partial class Text : Graphic, IPreferredSize
{
    [Authored]
    private string _content = "";

    [Authored]
    private Font? _font;

    private bool _isBuilding;

    static Text() => Font.TextureRebuilt += font =>
    {
        foreach (Text text in SceneObject.FindAll<Text>())
        {
            if (text.Font == font && !text._isBuilding)
                text.FontTextureChanged();
        }
    };

    public Text() => Paint.StaysOnPixels = true;

    public virtual string Content
    {
        get => _content ?? "";
        set => SetMeasure(ref _content, value ?? "");
    }

    /// <summary>The built-in font stands in for null, so a text whose font did not load can still be read.</summary>
    [AllowNull]
    public Font Font
    {
        get => Missing(_font) ? Font.BuiltIn : _font;
        set => SetMeasure(ref _font, ReferenceEquals(value, Font.BuiltIn) ? null : value);
    }

    /// <summary>0 takes the font's default size.</summary>
    [Authored]
    public int Size { get; set => SetMeasure(ref field, value); }

    [Authored]
    public FontStyle Style { get; set => SetMeasure(ref field, value); }

    [Authored]
    public float LineSpacing { get; set => SetMeasure(ref field, value); } = 1;

    [Authored]
    public Anchor Anchor { get; set => SetShape(ref field, value); }

    [Authored]
    public HorizontalOverflow HorizontalOverflow { get; set => SetMeasure(ref field, value); }

    [Authored]
    public VerticalOverflow VerticalOverflow { get; set => SetShape(ref field, value); }

    [Authored]
    public bool RichText { get; set => SetMeasure(ref field, value); } = true;

    /// <inheritdoc cref="TextSettings.BestFit"/>
    [Authored]
    public bool BestFit { get; set => SetShape(ref field, value); }

    [Authored]
    public int MinSize { get; set => SetShape(ref field, value); } = 10;

    /// <summary>0 takes <see cref="Size"/>.</summary>
    [Authored]
    public int MaxSize { get; set => SetShape(ref field, value); }

    /// <inheritdoc cref="TextSettings.AlignByGeometry"/>
    [Authored]
    public bool AlignByGeometry { get; set => SetShape(ref field, value); }

    /// <summary>Its settings as one value, without what depends on rectangle and canvas.</summary>
    public TextSettings FontData => new()
    {
        Font = Font,
        Size = Size,
        Style = Style,
        LineSpacing = LineSpacing,
        Color = Color,
        Anchor = Anchor,
        HorizontalOverflow = HorizontalOverflow,
        VerticalOverflow = VerticalOverflow,
        RichText = RichText,
        BestFit = BestFit,
        MinSize = MinSize,
        MaxSize = MaxSize,
        AlignByGeometry = AlignByGeometry,
    };

    public float PixelsPerUnit => Canvas?.ScaleFactor ?? 1;

    public virtual float PreferredWidth => LayoutGenerator.PreferredWidth(Content, FontData);

    public virtual float PreferredHeight =>
        LayoutGenerator.PreferredHeight(Content, FontData with { Extents = new(AdjustedRect.Width, 0) });

    /// <summary>Holds the layout of the last mesh. Several texts may be given the same one.</summary>
    public TextGenerator DrawGenerator { get => field ??= new(); set; }

    /// <summary>Measures; that leaves the layout it holds alone.</summary>
    public TextGenerator LayoutGenerator { get => field ?? DrawGenerator; set; }

    /// <summary>While set, <see cref="FontTextureChanged"/> does nothing.</summary>
    public bool IgnoresFontNotices { get; set; }

    public override Texture MainTexture => Font.Texture();

    public TextSettings SettingsFor(Vector2 extents) =>
        FontData with { Extents = extents, Pivot = RectTransform.Pivot, ScaleFactor = PixelsPerUnit };

    /// <summary>The font's texture is another: the text is laid out again, at once while meshes are being built.</summary>
    public virtual void FontTextureChanged()
    {
        if (IgnoresFontNotices || !IsLive)
            return;

        DrawGenerator.Invalidate();
        if (Canvas.IsBuilding)
            UpdateMesh();
        else
            MarkAll();
    }

    public override void FillMesh(MeshBuilder mesh) => FillWith(mesh, Content);

    public override void UpdateMesh()
    {
        // Its own glyphs may overfill the font's texture, which voids the part of the mesh that was made before.
        Font font = Font;
        _isBuilding = true;
        try
        {
            for (int version = -1; version != font.Version;)
            {
                version = font.Version;
                base.UpdateMesh();
            }
        }
        finally
        {
            _isBuilding = false;
        }
        if (!ReferenceEquals(Paint.Texture, MainTexture))
            UpdateMaterial();
    }

    /// <summary>Rasterises the glyphs of that sample and makes room for its mesh, so that showing the like of it costs neither.</summary>
    public void Prepare(string sample)
    {
        string content = Content;
        Content = sample;
        DrawGenerator.RasterisesAllPhases = true;
        UpdateMesh();
        DrawGenerator.RasterisesAllPhases = false;
        Content = content;
    }

    /// <summary>For texts that show something else than their content, such as that without a mark-up of their own.</summary>
    protected void FillWith(MeshBuilder mesh, string shown)
    {
        TextSettings settings = SettingsFor(RectTransform.Size);
        DrawGenerator.Populate(shown, settings, this);
        ReadOnlySpan<TextVertex> glyphs = DrawGenerator.Vertices;
        float unitsPerPixel = 1 / settings.ScaleFactor;

        mesh.Clear();
        Span<UiVertex> vertices = mesh.AddQuads(DrawGenerator.VisibleCount);
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = new UiVertex(glyphs[i].Position * unitsPerPixel, glyphs[i].Color, glyphs[i].Uv);
    }

    private void SetMeasure<T>(ref T place, T value)
    {
        if (SetShape(ref place, value))
            MarkLayout();
    }
}
