/*
 * Exercises what tells a story, namely the typewriter text, the wiped text, the black eye and the
 * particle effects, and then the queues of notices. Helper methods put a widget on the canvas,
 * ship the assets it loads and count its callbacks in _ends. A test starts Play, lets frames or
 * game time go by with Step, Pass or SecondsUntil, and checks what is shown and how often an end
 * was reported. Much of it is about interruption: replaying, hiding, destroying, or loading
 * something else while the first still runs.
 */
using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Particles;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

namespace Client.Tests;

/// <summary>What a story is told with, and the queues of notices.</summary>
public sealed class PlotTests()
    : WidgetTest("common/commonmaterials", "common/plotblackeye", "ploteffectprefabs/sparks", "ploteffectprefabs/blow")
{
    /// <summary>
    /// Counts callbacks. Where two are in play, one adds 10 and the other 1, so the sum tells which
    /// of them ran: 11 means both, once each.
    /// </summary>
    private int _ends;

    /// <summary>
    /// A coloured run is closed after each character, so no stage shows half a tag. A named colour
    /// is not read as one: =red&gt;x is typed out in six stages. Blanks turn into full-width ones,
    /// and an emoji of two code units appears whole.
    /// </summary>
    [Theory]
    [InlineData("x<color=#F00>ab</color>y", 0, "x|x<color=#F00>a</color>|x<color=#F00>a</color><color=#F00>b</color>", 4)]
    [InlineData("<color=red>x</color>", 0, "=|=r|=re", 6)]
    [InlineData("a b", 2, "\u3000|\u3000\u3000a|\u3000\u3000a\u3000b", 3)]
    [InlineData("😀!", 0, "😀|😀!", 2)]
    public void The_typewriter_shows_one_character_after_another_and_then_calls_back(string text, uint indent, string first, int stages)
    {
        PlayText typewriter = Typewriter();
        typewriter.m_TextIndent = indent;
        typewriter.SetPlaySpeed(5);
        List<string> seen = [];

        typewriter.Play(text);
        StepUntil(() =>
        {
            seen.Add(typewriter.m_Conetnt.Content);
            return _ends == 1;
        });

        // Many frames show the same text, hence Distinct. Stages that end in two indent blanks, or
        // in the blank after the letter a, add no visible character and are not counted.
        string[] shown = [.. seen.Distinct().Where(stage => stage != "" && !stage.EndsWith("\u3000\u3000") && !stage.EndsWith("a\u3000"))];
        Assert.Equal(first, string.Join('|', shown.Take(3)));
        Assert.Equal(stages, shown.Length);
    }

    [Fact]
    public void A_clip_sets_the_pace_and_does_not_come_back_with_the_next_text()
    {
        PlayText typewriter = Typewriter();
        typewriter.Play(new string('x', 20), Silence(2));
        Pass(0.5);
        // Twenty characters over a clip of 2 seconds give 10 a second.
        Assert.Equal(10, typewriter.m_ShowSpeed);
        Assert.True(typewriter.Get<SoundSource>()!.IsPlaying);

        typewriter.ShowDefaultValueImmedity();
        typewriter.Play("short");
        // Spread over the old clip, five characters would take 2 seconds, so an end within 0.8
        // shows that the clip is forgotten.
        Pass(0.8);

        Assert.Equal(1, _ends);
    }

    [Fact]
    public void The_wipe_goes_down_line_by_line_in_a_material_of_its_own_and_waits_for_the_voice()
    {
        ShipAsset(PlayPlotText.MaterialPath, () => UiShaders.NewMaterial(UiShaders.TypeWriter));
        (PlayPlotText wipe, PlayPlotText other) = (Wipe(), Wipe());
        wipe.Play("one\ntwo\nthree", Silence(20));
        other.Play("one", audioClipPath: null);
        StepWhileWorkRuns(until: () => wipe.m_Conetnt.Content != "");
        SortedSet<float> tops = [];

        double seconds = SecondsUntil(() =>
        {
            tops.Add(wipe.m_Conetnt.Material!.GetFloat("_LineStart"));
            return !wipe.IsTextPlaying;
        });

        // Three lines and the end; the last line is done where its words are.
        Assert.Equal(4, tops.Count);
        Assert.InRange(seconds, 2.1, 2.7);
        Assert.NotSame(wipe.m_Conetnt.Material, other.m_Conetnt.Material);
        // The one end so far is that of other: the words of wipe are complete after some 2.4
        // seconds, but its callback waits for the voice of 20 seconds.
        Assert.Equal(1, _ends);
        Pass(20);
        Assert.Equal(2, _ends);

        wipe.Owner.Active = false;
        wipe.Owner.Active = true;
        Assert.False(wipe.Get<SoundSource>()!.IsPlaying);
    }

    [Fact]
    public void What_plays_in_a_window_that_is_closed_before_it_was_shown_ends_with_it()
    {
        ShipAsset(PlayPlotText.MaterialPath, () => UiShaders.NewMaterial(UiShaders.TypeWriter));
        ShipAsset(UIBlackEye.TemplatePath, () => Make<CommonAniationComplete>().Owner);
        ShipEffect("Sparks");
        Image window = Put<Image>();
        window.Owner.Active = false;
        Typewriter(window).Play("words");
        Wipe(window).Play("words", audio: null);
        Put<UIBlackEye>(parent: window).Play(0, 0, 0, 0, 0, null, () => _ends++);
        bool hasSparked = false;
        Put<UIEffectAni>(parent: window).Play("Sparks", _ => hasSparked = true);

        EngineObject.Destroy(window.Owner);
        Step();
        // The effect has called back by now although its window is destroyed, while the other
        // three must not call back at all. The objects are counted after the step, when the window
        // is gone.
        Assert.True(hasSparked);
        int objects = Canvas.GetAllBelow<Transform>(inactive: true).Length;

        Pass(5);
        Assert.Equal((0, objects), (_ends, Canvas.GetAllBelow<Transform>(inactive: true).Length));
    }

    [Fact]
    public void A_story_text_that_is_hidden_and_shown_while_its_material_loads_keeps_its_words()
    {
        ShipAsset(PlayPlotText.MaterialPath, () => UiShaders.NewMaterial(UiShaders.TypeWriter));
        PlayPlotText wipe = Wipe();
        wipe.Owner.Active = false;
        wipe.m_Conetnt.Content = "words";
        wipe.m_Enable = true;

        wipe.Owner.Active = true;
        wipe.Owner.Active = false;
        wipe.Owner.Active = true;
        StepWhileWorkRuns(until: () => _ends > 0 || wipe.m_Conetnt.Content != "");

        Assert.Equal("words", wipe.m_Conetnt.Content);
    }

    [Fact]
    public void Whatever_cannot_be_loaded_still_calls_back()
    {
        // This test ships none of the assets that the three widgets load, and each still has to
        // report its end once; the extra second below would reveal a repeated report.
        Wipe().Play("words", "No/Such/Voice");
        Put<UIBlackEye>().Play(0, 0, 0, 0, 0, () => _ends++, null);
        Put<UIEffectAni>().Play("Sparks", _ => _ends++);

        StepWhileWorkRuns(until: () => _ends >= 3);
        Pass(1);

        Assert.Equal(3, _ends);
        TakeErrors("");
    }

    [Fact]
    public void A_black_eye_that_is_played_again_shows_once_and_goes_when_its_animation_ends()
    {
        ShipAsset(UIBlackEye.TemplatePath, () => Make<CommonAniationComplete>().Owner);
        var eye = Put<UIBlackEye>();
        eye.Play(0, 0, 0, 0, 0, () => _ends += 10, null);
        StepWhileWorkRuns(until: () => eye.Transform.ChildCount > 0);
        eye.Play(0, 0, 0, 0, 0, () => _ends++, null);

        // The end of the animation is signalled by hand. The sum of 1 shows that the callback of
        // the replaced play was dropped.
        Assert.Single(eye.GetAllBelow<CommonAniationComplete>()).OnAniationEnd();
        Step();

        Assert.Equal((1, 0), (_ends, eye.Transform.ChildCount));
    }

    [Fact]
    public void An_effect_may_begin_the_next_from_its_callback_and_leaves_no_timer_behind()
    {
        UIEffectAni effects = PlaySparks(effects => effects.Play("Sparks", _ => _ends++));
        Pass(3);

        // Ends the first effect 3 seconds in, and its callback starts the second. A timer left
        // over from the first would fire 2 seconds later; the full 5 seconds show that it is gone.
        effects.ResetCurrentObj();

        Assert.Equal(5, SecondsUntil(() => _ends == 1), 0.2);
        Step();
        Assert.Equal(0, effects.Transform.ChildCount);
    }

    [Fact]
    public void An_effect_that_is_played_again_before_its_end_is_seen_again()
    {
        UIEffectAni effects = PlaySparks(_ => { });
        ParticleSystem sparks = effects.GetBelow<ParticleSystem>()!;
        Pass(1.5);
        Assert.Equal(0, sparks.Count);

        effects.Play("Sparks", null);
        Step();

        Assert.Same(sparks, effects.GetBelow<ParticleSystem>());
        Assert.Equal(5, sparks.Count);
    }

    [Fact]
    public void An_effect_gives_way_only_when_the_next_is_there()
    {
        ShipEffect("Blow");
        UIEffectAni effects = PlaySparks(_ => _ends += 10);
        ParticleProperty sparks = effects.GetBelow<ParticleProperty>()!;

        effects.Play("Blow", _ => _ends++);
        StepWhileWorkRuns(until: () =>
        {
            Assert.Equal(1, effects.Transform.ChildCount);
            // The variable is not reassigned: a destroyed object compares equal to null. The
            // assertion above runs at each check, so old and new may not be there together, nor
            // may there be a gap.
            return sparks == null;
        });

        Assert.NotNull(effects.GetBelow<ParticleProperty>());
        Assert.Equal(5, SecondsUntil(() => _ends > 0), 0.2);
        Assert.Equal(1, _ends);
    }

    [Fact]
    public void An_effect_that_ends_while_the_next_one_loads_does_not_end_that_too()
    {
        ShipEffect("Blow");
        UIEffectAni effects = PlaySparks(_ => _ends += 10);
        Pass(4.9);

        effects.InitEffectAni("Blow", isPlay: false);
        // A tenth of a second is left. At scale 100 a single step carries the clock past it while
        // Blow is still loading, so the old effect ends in that gap. The scale goes back to 1
        // before anything else is timed.
        GameClock.Scale = 100;
        Step();
        GameClock.Scale = 1;
        Assert.Equal(10, _ends);

        StepWhileWorkRuns(until: () => effects.Transform.ChildCount > 0);
        effects.Play("Blow", _ => _ends++);
        Assert.Equal(5, SecondsUntil(() => _ends == 11), 0.2);
    }

    [Fact]
    public void Notices_wait_their_turn_and_go_on_after_having_been_hidden()
    {
        var notices = Put<NoticeController>();
        notices.hint = Put<Image>().Owner;
        notices.obj = Put<Image>(x: 300).Owner;
        Text label = Make<Text>(notices.hint.Transform, "Text");
        SceneObject[] rewards = [Put<Image>().Owner, Put<Image>().Owner, Put<Image>().Owner];
        Array.ForEach(["first", "second", "third"], notices.Hint);
        Array.ForEach(rewards, notices.Reward);
        // A reward destroyed while it waits must be passed over; the third one being gone later
        // shows that the queue did not stop there.
        EngineObject.Destroy(rewards[1]);

        Assert.Equal(3.2, SecondsUntil(() => label.Content == "second"), 0.05);
        Assert.True(rewards[2] == null);

        notices.Owner.Active = false;
        notices.Owner.Active = true;
        Pass(0.3);
        Assert.Equal(("third", Vector3.One), (label.Content, notices.hint.Transform.LocalScale));
    }

    /// <summary>A burst of five sparks, which last for a second.</summary>
    private static void ShipEffect(string name) => ShipAsset(string.Format(UIEffectAni.TemplatePath, name), () =>
    {
        var effect = Make<ParticleProperty>();
        var sparks = Make<ParticleSystem>(effect.Transform);
        (sparks.Loops, sparks.Rate, sparks.StartLifetime, sparks.Bursts) = (false, 0, 1, [new() { Count = 5 }]);
        return effect.Owner;
    });

    /// <summary>
    /// One channel of 8000 samples a second, for the given number of seconds; the reader writes
    /// nothing.
    /// </summary>
    private static SoundClip Silence(int seconds) => SoundClip.Streamed("Voice", 8000 * seconds, 1, 8000, _ => { }, null);

    private UIEffectAni PlaySparks(Action<UIEffectAni> ended)
    {
        ShipEffect("Sparks");
        var effects = Put<UIEffectAni>();
        effects.Play("Sparks", _ => ended(effects));
        StepWhileWorkRuns(until: () => effects.GetBelow<ParticleProperty>() != null);
        return effects;
    }

    private PlayText Typewriter(Component? parent = null)
    {
        var typewriter = Put<PlayText>(parent: parent);
        // The label is not put under parent, so it outlives a parent that is destroyed.
        typewriter.m_Conetnt = Put<Text>();
        typewriter.m_CallBack = () => _ends++;
        return typewriter;
    }

    private PlayPlotText Wipe(Component? parent = null)
    {
        var wipe = Put<PlayPlotText>(parent: parent);
        wipe.m_Conetnt = Put<Text>();
        wipe.m_CallBack = () => _ends++;
        return wipe;
    }
}
