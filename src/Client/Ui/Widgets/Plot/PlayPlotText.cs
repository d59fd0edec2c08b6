using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Text;
using Engine.Tweening;
using Engine.UI;

/// <summary>Uncovers a text line by line behind a soft edge, with an optional voice. It calls back once both are done.</summary>
public sealed class PlayPlotText : Component
{
    public const string MaterialPath = "Common/CommonMaterials/UIDefaultSoftMaskTypeWriter";

    public Text m_Conetnt = null!;

    /// <summary>Seconds for every 100 units of the box's width: larger is slower.</summary>
    public float m_ShowSpeed = 1;

    /// <summary>The soft edge's share of the box's width.</summary>
    public float fadeValue = 0.05f;
    public SoundClip? m_AudioClip;
    public Action? m_CallBack;

    /// <summary>Whether it plays the label's own text whenever it is enabled.</summary>
    public bool m_Enable;

    /// <summary>The text is shown as it is given.</summary>
    [ForScripts]
    public uint m_TextIndent;

    private readonly List<Band> currentUILines = [];
    private SoundSource? m_AudioSource;
    private RoutineHandle? loadMaterialRoutine, loadAudioClipRoutine;
    private GameAssetRequest? materialAssetRequest, loadAudioAssetRequest;
    private Material? plotMaterial;
    private Tween? plotTweener;
    private string defaultStringValue = "";
    private int currentLineIndex;
    private float lastMaxValue, value;

    public bool IsTextPlaying { get; private set; }

    /// <summary>From the moment that the voice is asked for until its length has passed.</summary>
    public bool isAudioPlaying { get; private set; }

    public override void Enabled()
    {
        if (!m_Enable)
            return;

        // A run that still waits for its material has emptied the label.
        bool isWaiting = IsTextPlaying && m_Conetnt.Content == "";
        Play(isWaiting ? defaultStringValue : m_Conetnt.Content, audio: null);
    }

    public override void Destroying()
    {
        StopRun();
        materialAssetRequest?.Unload();
        materialAssetRequest = null;
        m_CallBack = null;
    }

    public override void Discarded() => Destroying();

    public void Play(string? varCentent, SoundClip? audio)
    {
        if (!BeginRun(varCentent))
            return;

        Speak(audio);
        BeginWipe();
    }

    public void Play(string? varCentent, string? audioClipPath)
    {
        if (!BeginRun(varCentent))
            return;

        isAudioPlaying = !string.IsNullOrEmpty(audioClipPath);
        if (isAudioPlaying)
            loadAudioClipRoutine = RoutineProxy.Start(ObjectUtils.LoadAudioClipRes(audioClipPath, OnAudioResLoadComplete));

        BeginWipe();
    }

    public void Pause()
    {
        plotTweener?.Pause();
        m_AudioSource?.Pause();
    }

    public void Recovery()
    {
        m_AudioSource?.Resume();
        if (plotTweener is not null)
            plotTweener.Resume();
        else if (!IsTextPlaying)
            OnPlotComplete();
    }

    /// <summary>Uncovers the rest at once; the voice goes on.</summary>
    public void ShowDefaultValueImmedity() => plotTweener?.Complete();

    /// <summary>Counts from the next run on.</summary>
    public void SetPlaySpeed(float speed) => m_ShowSpeed = speed;

    public void SetPlayFade(float fade) => fadeValue = fade;

    /// <summary>Answers false for an empty text, which is done at once.</summary>
    private bool BeginRun(string? text)
    {
        StopRun();
        if (string.IsNullOrEmpty(text))
        {
            OnPlotComplete();
            return false;
        }

        defaultStringValue = text;
        m_Conetnt.Content = "";
        IsTextPlaying = true;
        return true;
    }

    private void StopRun()
    {
        plotTweener?.Kill();
        plotTweener = null;
        RoutineProxy.Stop(loadMaterialRoutine);
        RoutineProxy.Stop(loadAudioClipRoutine);
        CancelCalls(OnVoiceEnd);
        loadAudioAssetRequest?.Unload();
        loadAudioAssetRequest = null;
        m_AudioClip = null;
        m_AudioSource?.Clip = null;
        IsTextPlaying = false;
        isAudioPlaying = false;
    }

    private void BeginWipe()
    {
        if (plotMaterial != null)
            initMaterialInfo();
        else
            loadMaterialRoutine = RoutineProxy.Start(ObjectUtils.LoadMaterialRes(MaterialPath, OnMaterialLoaded));
    }

    private void OnMaterialLoaded(GameAssetRequest request)
    {
        materialAssetRequest?.Unload();
        materialAssetRequest = request;

        // A copy of its own, since several texts may be under way at once.
        plotMaterial = request.asset is Material shared ? new Material(shared) : null;
        if (plotMaterial != null)
            initMaterialInfo();
        else
            OnPlotComplete();
    }

    private void initMaterialInfo()
    {
        m_Conetnt.Material = plotMaterial;
        m_Conetnt.Content = defaultStringValue;
        SetMaterialValue(0, 0, 0, 0);
        GetLinesInfo();
        value = 0;
        currentLineIndex = 0;
        float seconds = m_Conetnt.RectTransform.Rect.Width * m_ShowSpeed * 0.01f;
        plotTweener = Tween.Value(() => value, progress => value = progress, 1, seconds).Ease(Ease.Linear).Loops(currentUILines.Count)
            .OnUpdate(OnUpdatePlot).OnLoop(NextLine).OnComplete(OnPlotComplete);
    }

    /// <summary>Notes the lines as shares of the box, which stay true when the window is resized.</summary>
    private void GetLinesInfo()
    {
        Rect box = m_Conetnt.RectTransform.Rect;
        TextGenerator layout = m_Conetnt.DrawGenerator;
        layout.Populate(defaultStringValue, m_Conetnt.SettingsFor(box.Size), this);

        float unitsPerPixel = 1 / m_Conetnt.PixelsPerUnit;
        float Across(float x) => (x * unitsPerPixel - box.XMin) / Math.Max(box.Width, 1);
        float Down(float y) => Math.Clamp((box.YMax - y * unitsPerPixel) / Math.Max(box.Height, 1), 0, 1);

        currentUILines.Clear();
        foreach (TextLine line in layout.Lines)
            currentUILines.Add(new Band(Down(line.Top), Down(line.Top - line.Height), Across(layout.Characters[line.FirstCharacter].X)));

        lastMaxValue = Math.Clamp(fadeValue + Across(layout.Characters[^1].X), 0, 1);
    }

    private void OnUpdatePlot()
    {
        if (currentLineIndex >= currentUILines.Count - 1 && value >= lastMaxValue)
        {
            plotTweener?.Complete();
            return;
        }

        Band line = currentUILines[Math.Min(currentLineIndex, currentUILines.Count - 1)];
        float fadeStart = Math.Min(1, line.Left + Math.Max(0, value - fadeValue));
        SetMaterialValue(line.Top, line.Bottom, fadeStart, Math.Min(1, line.Left + value));
    }

    private void NextLine()
    {
        currentLineIndex++;
        if (IsTextPlaying && currentLineIndex < currentUILines.Count)
            SetMaterialValue(currentUILines[currentLineIndex].Top, currentUILines[currentLineIndex].Bottom, 0, 0);
    }

    private void OnPlotComplete()
    {
        SetMaterialValue(1, 1, 1, 1);
        IsTextPlaying = false;
        StartNextStep();
    }

    private void SetMaterialValue(float lineStart, float lineEnd, float fadeStart, float fadeEnd)
    {
        if (plotMaterial == null || m_Conetnt == null)
            return;

        plotMaterial.SetVector("_Bound", GetBoundPosInfo());
        plotMaterial.SetFloat("_LineStart", lineStart);
        plotMaterial.SetFloat("_LineEnd", lineEnd);
        plotMaterial.SetFloat("_UFadeStart", fadeStart);
        plotMaterial.SetFloat("_UFadeEnd", fadeEnd);
    }

    /// <summary>The box on its root canvas. It is asked for each time, because a window may still be on its way in.</summary>
    private Vector4 GetBoundPosInfo()
    {
        RectTransform box = m_Conetnt.RectTransform;
        Transform canvas = m_Conetnt.Canvas?.Top.Transform ?? box;
        Vector3 min = canvas.PointToLocal(box.PointToWorld(box.Rect.Min.To3D()));
        Vector3 max = canvas.PointToLocal(box.PointToWorld(box.Rect.Max.To3D()));
        return new Vector4(min.X, min.Y, max.X, max.Y);
    }

    private void OnAudioResLoadComplete(GameAssetRequest request)
    {
        loadAudioAssetRequest = request;
        Speak(request.asset as SoundClip);
        StartNextStep();
    }

    private void Speak(SoundClip? voice)
    {
        m_AudioClip = voice;
        isAudioPlaying = voice != null;
        if (voice == null)
            return;

        m_AudioSource = m_AudioSource != null ? m_AudioSource : this.GetOrAdd<SoundSource>();

        // Or it would speak again when the text is shown again.
        m_AudioSource.PlayWhenEnabled = false;
        m_AudioSource.Clip = voice;
        m_AudioSource.Play();
        CallLater(OnVoiceEnd, voice.Length);
    }

    private void OnVoiceEnd()
    {
        isAudioPlaying = false;
        StartNextStep();
    }

    private void StartNextStep()
    {
        if (!IsTextPlaying && !isAudioPlaying)
            m_CallBack?.Invoke();
    }

    /// <summary>A line, in shares of the box from its upper left corner.</summary>
    private readonly record struct Band(float Top, float Bottom, float Left);
}
