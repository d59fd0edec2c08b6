using System.Collections;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Audio;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>
/// A typewriter. Colour tags keep their colour while it types, a clip sets the pace so that both end together, and a scroll view
/// follows the last line. Spaces become full-width ones, as Chinese sets them; for Latin text <see cref="PlayPlotText"/> reads better.
/// </summary>
public sealed partial class PlayText : Component
{
    private const char WideSpace = '\u3000';

    /// <summary>Full-width spaces before each paragraph.</summary>
    public uint m_TextIndent;
    public string? m_Text = "";

    /// <summary>Whether it plays whenever it is enabled.</summary>
    public bool m_Enable;
    public Text m_Conetnt = null!;

    /// <summary>Characters a second.</summary>
    public float m_ShowSpeed = 1;
    public SoundClip? m_AudioClip;
    public Action? m_CallBack;
    public ScrollView? m_ScrollRect;

    private readonly OrderedDictionary<string, List<PlayTextProperty>> changedColors = [];
    private string m_Text_Char = "";
    private bool suspend;
    private SoundSource? m_AudioSource;
    private RoutineHandle? routine;
    private string? defaultStringValue;

    [GeneratedRegex("<color([^<>]*=#[^<>]*)>([^<]*)</color>|<color|</color>")]
    private static partial Regex ColorMarkup { get; }

    public override void Enabled()
    {
        if (m_Enable)
            Play();
    }

    public override void Disabled()
    {
        Dispose();
        m_Conetnt?.Content = "";
        changedColors.Clear();
    }

    public override void Destroying()
    {
        Dispose();
        m_CallBack = null;
    }

    public override void Discarded() => Destroying();

    public void Play()
    {
        ArgumentNullException.ThrowIfNull(m_Text);
        Dispose();
        m_Conetnt.Content = "";
        suspend = false;
        string indent = new(WideSpace, (int)m_TextIndent);
        m_Text_Char = ChangeValueTextByClolor(indent + m_Text.Replace(' ', WideSpace).Replace("\n", "\n" + indent))!;

        m_AudioSource?.Clip = null;
        if (m_AudioClip != null)
        {
            m_AudioSource = m_AudioSource != null ? m_AudioSource : this.GetOrAdd<SoundSource>();
            m_AudioSource.Clip = m_AudioClip;
            m_ShowSpeed = m_AudioClip.Length > 0 ? Math.Max(1, m_Text_Char.Length) / m_AudioClip.Length : float.PositiveInfinity;
        }

        routine = RoutineProxy.Start(Player());
    }

    public void Play(string varCentent) => Play(varCentent, null);

    public void Play(string varCentent, SoundClip? audio)
    {
        defaultStringValue = varCentent;
        m_Text = varCentent;
        m_AudioClip = audio;
        Play();
    }

    public void SetPlaySpeed(float speed) => m_ShowSpeed = speed;

    /// <summary>Holds the characters; the clip plays on.</summary>
    public void Pause() => suspend = true;

    public void Recovery() => suspend = false;

    /// <summary>Shows the whole text as it was given, and ends the run without its callback.</summary>
    public void ShowDefaultValueImmedity()
    {
        if (string.IsNullOrEmpty(defaultStringValue))
            return;

        Pause();
        Dispose();
        m_Conetnt.Content = defaultStringValue;
    }

    /// <summary>Ends the run without its callback.</summary>
    public void Dispose()
    {
        RoutineProxy.Stop(routine);
        routine = null;
    }

    /// <summary>What stands between "&lt;color" and "&gt;" for the character at that place of the plain text, if it has a colour.</summary>
    public string? GetColorByValue(int index) =>
        changedColors.FirstOrDefault(color => color.Value.Exists(character => character.valueIndex == index)).Key;

    /// <summary>Notes which characters have which colour, and answers the text without those tags.</summary>
    internal string? ChangeValueTextByClolor(string? value)
    {
        changedColors.Clear();
        if (value is null || !value.Contains("color="))
            return value;

        int removed = 0;
        return ColorMarkup.Replace(value, tag =>
        {
            string key = tag.Groups[1].Value;
            string run = tag.Groups[2].Value;
            int start = tag.Index - removed;
            removed += tag.Length - run.Length;
            if (run != "")
            {
                changedColors.TryAdd(key, []);
                changedColors[key].AddRange(run.Select((character, at) => new PlayTextProperty(start + at, character)));
            }

            return run;
        });
    }

    private IEnumerator Player()
    {
        yield return null;
        if (m_AudioSource != null && m_AudioSource.Clip != null)
            m_AudioSource.Play();

        var shown = new StringBuilder();
        int typed = 0;
        for (float idx = 0; idx <= m_Text_Char.Length;)
        {
            if (!suspend)
            {
                idx += GameClock.FixedStepLength * m_ShowSpeed;
                int before = typed;
                while (typed < m_Text_Char.Length && typed <= idx)
                    typed += Type(typed, shown);

                // White space costs no time.
                for (int next = typed; next < m_Text_Char.Length && next > idx && m_Text_Char[next] is '\n' or WideSpace; next++)
                    idx++;

                if (typed != before)
                    Show(shown.ToString());
            }

            yield return Yielders.FixedStep;
        }

        while (m_AudioSource != null && m_AudioSource.IsPlaying)
            yield return Yielders.FixedStep;

        // At once, so that a run which begins in this frame does not adopt it.
        DestroyNow(m_AudioSource);
        m_AudioSource = null;
        yield return null;
        routine = null;
        m_CallBack?.Invoke();
    }

    /// <summary>Appends one character in its colour, and answers how many UTF-16 units that was.</summary>
    private int Type(int at, StringBuilder shown)
    {
        string character = m_Text_Char.Substring(at, char.IsSurrogatePair(m_Text_Char, at) ? 2 : 1);
        shown.Append(GetColorByValue(at) is { } key ? $"<color{key}>{character}</color>" : character);
        return character.Length;
    }

    private void Show(string text)
    {
        m_Conetnt.Content = text;
        if (m_ScrollRect == null || m_ScrollRect.Content is not { } content)
            return;

        content.SizeDelta = content.SizeDelta with { Y = m_Conetnt.PreferredHeight };
        m_ScrollRect.VerticalBar?.Value = 0;
    }
}
