using System.Collections;
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>
/// Makes the shapes that texts glow with. Each character of a font is photographed once, turned into a distance field and kept in a
/// cell of that font's atlas until no glowing text uses it.
/// </summary>
public sealed partial class GlowImageFactory : Component
{
    public const int CHAR_WH_UNIT = 80;
    public const int HALF_CHAR_WH_UNIT = 40;
    public const int INIT_TEXTURE_WH = 320;

    internal const string AtlasProperty = "_GlowTex";

    private const float SecondsBeforeRecycling = 1;

    private static GlowImageFactory? _instance;

    /// <summary>Draws nothing but the assist text, light on dark, into the middle of a target of one cell.</summary>
    [Authored]
    internal Camera _assistCamera = null!;

    [Authored]
    internal Text _assistText = null!;

    private readonly Dictionary<string, GlowAtlas> _atlases = [];
    private readonly HashSet<Text> _managedText = [];

    public static GlowImageFactory? GetInstance() => _instance.OrNull();

    public override void Created()
    {
        _instance = this;
        Owner.KeepAcrossScenes();
    }

    public override void Destroying()
    {
        foreach (GlowAtlas atlas in _atlases.Values)
            Destroy(atlas.Texture);
    }

    public void RegisterTextComponent(Text text) => _managedText.Add(text);

    /// <summary>A burst of these leads to one recycling, a second after the last.</summary>
    public void UnRegisterTextComponent(Text text)
    {
        _managedText.Remove(text);
        CancelCalls(RecycleUnusedChars);
        CallLater(RecycleUnusedChars, SecondsBeforeRecycling);
    }

    /// <summary>Does all its work in its first step.</summary>
    public IEnumerator BuildTextGlow(Text? sourceText, Image assistImage, UITextSoftGlow glowScript)
    {
        if (sourceText == null || sourceText.Content == "")
            yield break;

        RegisterTextComponent(sourceText);
        GlowAtlas atlas = AtlasOf(sourceText.Font.Name);
        char[] missing = [.. sourceText.Content.Distinct().Where(character => !atlas.Items.ContainsKey(character))];
        EnsureFontTexture(sourceText.Font.Name, atlas.Items.Count + missing.Length);

        _assistCamera.Owner.Active = true;
        _assistText.Font = sourceText.Font;
        foreach (char character in missing)
            AddCharacter(atlas, character);
        _assistText.Font = null;
        _assistCamera.Owner.Active = false;

        var modifier = assistImage.GetOrAdd<UITextSoftGlowMeshModifier>();
        modifier.Quads = [.. sourceText.Content.Select(character => atlas.Items[character])];
        modifier.SourceText = sourceText;
        modifier.SourceGlow = glowScript;
        modifier.MainTexture = atlas.Texture;
        assistImage.Material = UiShaders.NewMaterial(UiShaders.SoftGlow);
        assistImage.Material!.SetTexture(AtlasProperty, atlas.Texture);
    }

    internal GlowAtlas AtlasOf(string fontName)
    {
        if (!_atlases.ContainsKey(fontName))
            _atlases.Add(fontName, new GlowAtlas());
        return _atlases[fontName];
    }

    private Texture EnsureFontTexture(string fontName, int totalCharCount) => AtlasOf(fontName).MakeRoomFor(totalCharCount);

    private void AddCharacter(GlowAtlas atlas, char character)
    {
        _assistText.Content = character.ToString();
        Rect glyph = MeasureAssistText();
        var item = new GlowFontAtlasItem
        {
            character = character,
            charPosCenterOffset = (glyph.Center + new Vector2(HALF_CHAR_WH_UNIT)) / CHAR_WH_UNIT,
            uniScale = Math.Max(glyph.Width, glyph.Height) / CHAR_WH_UNIT,
        };
        atlas.Items[character] = item;

        // A blank keeps its place in the row of quads, but needs no cell.
        if (glyph is not { Width: > 0, Height: > 0 })
            return;

        var picture = new Texture(CHAR_WH_UNIT, CHAR_WH_UNIT, TextureFormat.Argb32);
        _assistCamera.RenderNow();
        RenderTarget.Active = _assistCamera.Target;
        picture.ReadPixels(new Rect(0, 0, CHAR_WH_UNIT, CHAR_WH_UNIT));
        RenderTarget.Active = null;
        GenerateGlowTexture(picture);
        atlas.Store(item, picture.GetPixels());
        DestroyNow(picture);
    }

    private Rect MeasureAssistText()
    {
        TextSettings settings = _assistText.SettingsFor(_assistText.RectTransform.Size) with
        {
            HorizontalOverflow = HorizontalOverflow.Overflow,
            VerticalOverflow = VerticalOverflow.Overflow,
        };
        _assistText.DrawGenerator.Populate(_assistText.Content, settings, _assistText);
        ReadOnlySpan<TextVertex> quad = _assistText.DrawGenerator.Vertices;
        return Rect.FromCorners(quad[3].Position.To2D(), quad[1].Position.To2D());
    }

    private void RecycleUnusedChars()
    {
        _managedText.RemoveWhere(text => text == null);
        foreach ((string fontName, GlowAtlas atlas) in _atlases)
            atlas.KeepOnly([.. _managedText.Where(text => text.Font.Name == fontName).SelectMany(text => text.Content)]);
    }

    /// <summary>One character of one font.</summary>
    public sealed class GlowFontAtlasItem
    {
        public char character;

        /// <summary>The lower left pixel of its cell, and the cell's size.</summary>
        public Vector2 xy, wh;

        /// <summary>The middle of the glyph, in shares of the cell.</summary>
        public Vector2 charPosCenterOffset;

        /// <summary>The glyph's longer side, as a share of the cell's.</summary>
        public float uniScale;
        public Texture? mainTexture;

        /// <summary>Whether it has a cell; blanks have none.</summary>
        public bool charValid;
    }
}
