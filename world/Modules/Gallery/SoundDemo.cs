/*
 * Plays clips on the sound source beside it, draws each as a zigzag of its peaks, and moves a
 * needle along that outline every frame. It remembers the path of the clip it loaded itself, so
 * that Release can unload it when another takes its place or the page goes.
 */
using Engine.Audio;

/// <summary>Plays sounds on the source beside it, and draws the outline of the one that is chosen.</summary>
public sealed class SoundDemo : ScriptComponent
{
    private const int Strokes = 150;

    public GalleryPlot Outline = null!;
    public RectTransform Needle = null!;
    public Text Facts = null!;

    private SoundSource _source = null!;
    private string? _loaded;

    public override void OnCreate()
    {
        _source = this.Get<SoundSource>()!;
        Draw(_source.Clip!);
    }

    public override void OnFrame() => Needle.AnchoredPosition =
        Needle.AnchoredPosition with { X = _source.Time / _source.Clip!.Length * Outline.RectTransform.Rect.Width };

    public override void OnDestroyed() => Release();

    public void Play(string path)
    {
        // A path that yields no clip leaves the present sound and its outline as they are.
        if (GameAssets.Load<SoundClip>(path) is not { } clip)
            return;

        Release();
        _loaded = path;
        _source.Clip = clip;
        _source.Play();
        Draw(clip);
    }

    private void Release()
    {
        // The clip that the source came with was not loaded here, so it is not unloaded either.
        if (_loaded != null)
            GameAssets.Unload(_loaded);
    }

    private void Draw(SoundClip clip)
    {
        var values = new float[clip.FrameCount * clip.Channels];
        clip.Read(values);
        // Each chunk gives its loudest value: 300,000 values make 150 chunks of 2,000. A remainder
        // adds one more, shorter chunk.
        float[] peaks = [.. values.Chunk(values.Length / Strokes).Select(part => part.Max(MathF.Abs))];
        float full = 2 * peaks.Max();
        // Even peaks go above the middle and odd ones below. As full is twice the loudest peak,
        // that one just touches the edge: with 0.8 as the loudest, an even 0.2 lies at 0.625.
        Outline.Points = [.. peaks.Select((peak, i) => new Vector2((float)i / Strokes, 0.5f + (i % 2 == 0 ? peak : -peak) / full))];
        Facts.Content = $"{clip.Length:0.00} s · {clip.Rate} Hz · {(clip.Channels == 1 ? "mono" : "stereo")}";
    }
}
