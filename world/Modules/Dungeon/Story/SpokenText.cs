using Engine.Animation;
using Engine.Graphics;
using Engine.Time;

/// <summary>
/// Makes speech of what the <see cref="PlayText"/> beside it types: letters fade in, the speaker moves while they come, and he rests
/// at the end of a sentence.
/// </summary>
public sealed class SpokenText : MeshEffect
{
    private const float FadeSeconds = 0.1f, RestSeconds = 0.2f;
    private const int VerticesOfLetter = 4;
    private const string FullStops = ".!?。！？";

    public PlayText typist = null!;

    /// <summary>Each has one clip, which is played whenever a letter comes.</summary>
    public ClipPlayer[] speech = [];

    private readonly List<float> _typedAt = [];
    private int _heardLength;
    private bool _isFading;

    public override void EachFrame()
    {
        if (_isFading)
            Graphic!.MarkVertices();

        string text = typist.m_Conetnt.Content;
        if (text.Length > _heardLength)
            Speak(text.AsSpan(_heardLength));
        _heardLength = text.Length;
    }

    /// <summary>Types a new page.</summary>
    public void Say(string words)
    {
        _typedAt.Clear();
        _heardLength = 0;

        // The typist would widen plain spaces. The lines are broken in the texts, so that no word jumps while it is typed.
        typist.Play(words.Replace(' ', '\u00A0'));
    }

    public override void Modify(MeshBuilder mesh)
    {
        _isFading = false;
        for (int vertex = 0; vertex < mesh.VertexCount; vertex++)
        {
            int letter = vertex / VerticesOfLetter;
            if (letter == _typedAt.Count)
                _typedAt.Add(GameClock.Now);

            float share = Math.Min(1, (GameClock.Now - _typedAt[letter]) / FadeSeconds);
            mesh[vertex].Color.A = (byte)(mesh[vertex].Color.A * share);
            _isFading |= share < 1;
        }
    }

    private void Speak(ReadOnlySpan<char> letters)
    {
        foreach (ClipPlayer player in speech)
            player.Play(player.Clips[0]!.Name);
        if (letters.IndexOfAny(FullStops) < 0)
            return;

        typist.Pause();
        CallLater(typist.Recovery, RestSeconds);
    }
}
