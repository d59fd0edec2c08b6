using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Graphics;
using Engine.Sequencing;
using Engine.Tweening;
using Pbdef;
using Protocol;
using Velquin.Content.Effects;
using Velquin.Content.Figures;
using Velquin.ContentPacker.Sound;
using Velquin.Server;
using static FBattleEventSpineParticle;
using Kind = BattleRecordPlayerTimelineActionId;

namespace Velquin.Content.Skills;

/// <summary>
/// How a skill looks and sounds. Times are seconds at normal speed from its start, and everything is written for an attacker on
/// the left. <see cref="Ends"/> checks and packs it.
/// </summary>
/// <param name="sheet">Where its sprites come from.</param>
[Helper]
internal sealed class SkillTimeline(Skill skill, string sheet)
{
    /// <summary>The client passes that event on from the effect of this name, and from no other.</summary>
    private const string CoveringEffect = "20000001skill_2_1", CoveredEvent = "zhuanchang";

    private const uint Center = RolePoints.Center, Feet = RolePoints.Down;

    /// <summary>The time points of a skill, from its trigger to the damage that follows from it.</summary>
    private const string TimePoints = "4,5,6,7,8,9,10,11";

    private readonly ClientSkillConf _conf = new() { Name = $"{skill}", TimeLine = new() };
    private readonly List<TimePointResDataItem> _outcomeLooks = [];
    private uint? _outcomeFrame;
    private string _sheet = sheet;

    private string Folder => $"Skills/{(uint)skill}";

    /// <summary>The effects after this take their sprites from another sheet.</summary>
    public SkillTimeline From(string otherSheet)
    {
        _sheet = otherSheet;
        return this;
    }

    /// <summary>The attacker's own movement, timed so that its blow falls then.</summary>
    public SkillTimeline Performs(Gesture gesture, float blowAt)
    {
        float from = blowAt - gesture.Blow / SkeletalEffect.Pace;
        return Plays(gesture.Animation, from, from + LengthOf(gesture.Animation) / SkeletalEffect.Pace);
    }

    /// <param name="gap">Pixels before the target at which the attacker stops.</param>
    public SkillTimeline RunsUp(float until, EnumTarget target = EnumTarget.AttackerTarget, float gap = 115, float from = 0) =>
        Plays(RoleActionAniNames.WALK, from, until).Dashes(from, until, target, gap);

    /// <summary>The same without steps.</summary>
    public SkillTimeline Dashes(float from, float to, EnumTarget target, float gap) => Add(Kind.MoveToOrBack, from, to,
        new() { IsMoveTo = true, MoveTarget = (uint)target, MoveVelocityX = -gap, MoveType = (uint)Ease.InOutQuad });

    public SkillTimeline RunsBack(float from, float to) => Add(Kind.MoveToOrBack, from, to, new() { MoveBackType = (uint)Ease.InOutQuad });

    public SkillTimeline FacesBack(float from, float to) => Add(Kind.ChangeDir, from, to, new());

    /// <summary>The attacker vanishes. The client fades no model on a canvas, so the figure's own animations do it.</summary>
    public SkillTimeline Hides(float from, float to)
    {
        const float Fade = 0.06f;
        return Add(Kind.DisableByTime, from, to, new() { DisableFadeOutTime = Fade, DisableFadeInTime = Fade })
            .Plays(FigureAnimations.Vanish, from, to - Fade).Plays(FigureAnimations.Reappear, to - Fade, to);
    }

    /// <summary>The attacker is drawn in front of everybody meanwhile.</summary>
    public SkillTimeline ComesToTheFore(float from, float to)
    {
        const uint TheAttacker = 1, UpperBossLayer = 3;
        return Add(Kind.ChangeParent, from, from, new() { Target = TheAttacker, ChangeParentTargetPoint = UpperBossLayer })
            .Add(Kind.ChangeParent, to, to, new() { Target = TheAttacker });
    }

    /// <summary>The defenders stand at one point meanwhile. Hit them afterwards: the fallen would stay there.</summary>
    public SkillTimeline Gathers(float from, float to)
    {
        const uint GatheringPoint = 4;
        return Add(Kind.TogetherOrReset, from, from, new() { TargetIsTogetherOrReset = true, TargetTogetherIndex = GatheringPoint })
            .Add(Kind.TogetherOrReset, to, to, new());
    }

    /// <summary>The field darkens, and light flares around the attacker.</summary>
    public SkillTimeline Darkens(float until) => Add(Kind.BlackMask, 0, until, new())
        .Add(Kind.SpineParticle, 0, 0,
            new() { SpineParticleName = SharedFlare, SpineParticleStartBonePoint = Feet, SpineParticleOnHeroDown = true });

    public SkillTimeline Shakes(float at, float pixels, float seconds = 0.2f) =>
        Add(Kind.ScreenShake, at, at + seconds, new() { ShakeStrengthX = pixels / 2, ShakeStrengthY = pixels, ShakeVibrato = 40 });

    /// <param name="share">Of the usual view; end with 1.</param>
    public SkillTimeline Zooms(float from, float to, float share) => Add(Kind.CameraMoveAndDepth, from, to, new()
    {
        CameraMoveAndDepthIsMoveZ = true,
        CameraMoveAndDepthMoveZVelocity = new Camera().OrthographicSize * share,
        CameraMoveAndDepthMoveZEase = (uint)Ease.InOutSine,
    });

    /// <summary>An effect whose origin is where the attacker's feet are when it begins.</summary>
    public SkillTimeline AtAttacker(Action<SkeletalEffect> draw) => At(EnumTarget.Attacker, draw);

    /// <param name="underfoot">Behind all warriors.</param>
    public SkillTimeline At(EnumTarget target, Action<SkeletalEffect> draw, bool underfoot = false) =>
        Show(Effect(draw), target, underfoot);

    /// <summary>An effect in the middle of the field that fills the screen at that time, when the arena changes its scene.</summary>
    public SkillTimeline Covers(float at, Action<SkeletalEffect> draw) => Show(Effect(CoveringEffect, effect =>
    {
        draw(effect);
        effect.Raises(CoveredEvent, at);
    }), EnumTarget.CenterOfAlly, underfoot: false);

    /// <summary>An effect at the feet of every defender.</summary>
    /// <param name="inTurn">Only on one: the first such effect on the first defender, and so on.</param>
    public SkillTimeline OnEach(Action<SkeletalEffect> draw, bool underfoot = false, bool inTurn = false) =>
        OnEach(draw, Feet, underfoot, inTurn);

    /// <summary>An effect at the chest of every defender, for one that comes from the attacker.</summary>
    public SkillTimeline Shoots(Action<SkeletalEffect> draw, bool inTurn = false) => OnEach(draw, Center, underfoot: false, inTurn);

    /// <summary>The defenders recoil, and the star and the number appear, all in one frame.</summary>
    /// <param name="percent">Of the whole harm. The hits of a skill add up to 100.</param>
    /// <param name="inTurn">Hits one defender, the first such hit the first, and so on. Only then does a dodger not recoil.</param>
    public SkillTimeline Hits(float at, string star, uint percent = 100, bool inTurn = false)
    {
        const float Seconds = 0.1f;
        (string name, _) = Effect(effect => effect.Flash(star, 0, size: 1.15f));
        _outcomeFrame = FrameOf(at) + 1;
        return Add(Kind.HpSettlement, at, at + Seconds, new() { HpSettlePercent = percent, HpSettleIsStepType = inTurn })
            .Add(Kind.DefenderDefend, at, at + Seconds, new()
            {
                Res = name,
                DefendSpineParticleName = name,
                DefendIsSpineParticle = true,
                DefendParticleBombPoint = Center,
                DefendIsReBack = true,
                DefendIsStepType = inTurn,
            });
    }

    /// <summary>When a skill without hits heals or shields. What a hit brings along follows the last one by itself.</summary>
    public SkillTimeline Helps(float at)
    {
        _outcomeFrame = FrameOf(at);
        return this;
    }

    /// <summary>An effect at the feet of those to whom the skill does that. Its times count from that moment.</summary>
    public SkillTimeline Upon(NormalInstanceActionId outcome, Action<SkeletalEffect> draw)
    {
        (string name, _) = Effect(draw);
        _outcomeLooks.Add(new() { InstanceId = (uint)outcome, BonePoint = Feet, ResName = name, AniName = name });
        return this;
    }

    /// <summary>One recording for the whole skill, that long.</summary>
    public SkillTimeline Sounds(float seconds, Action<StereoMix> play, float peak = 0.3f, [CallerFilePath] string file = "")
    {
        Catalog.AddSound($"{Folder}/EngineParticel/sound", peak, () =>
        {
            var mix = new StereoMix(seconds);
            play(mix);
            return mix.Reverberate(0.6f, 0.18f);
        }, file);
        return Add(Kind.PlayAudio, 0, 0, new() { PlayAudioClipName = "sound" });
    }

    /// <summary>Answers the package's line in the list of all. Effects may last beyond the end; nothing else may begin after it.</summary>
    public SkillConfMetaItem Ends(float seconds)
    {
        _conf.Length = FrameOf(seconds);
        if (_outcomeFrame is { } frame)
        {
            var outcome = new ClientSkillConfTimelineAction { ActiveTimePoint = TimePoints };
            outcome.TimePointResData.AddRange(_outcomeLooks);
            AddFrames(Kind.SkillActiveTimePoint, frame, frame + 1, outcome);
        }
        Check();

        byte[] file = _conf.ToByteArray();
        Catalog.Add($"{Folder}/_package.pbc.bytes", new TextFile(file));
        return new SkillConfMetaItem
        {
            SkillId = Require.Row<SKILL_CONF>((uint)skill),
            DurationTime = _conf.Length,
            FileSize = (uint)file.Length,
        };
    }

    private static uint FrameOf(float seconds) => seconds > -0.01f
        ? (uint)MathF.Round(Math.Max(0, seconds) * SkeletalEffect.Pace * Sequence.FrameRate)
        : throw new ContentException($"this would begin {-seconds:0.00} s before the skill does");

    private static float LengthOf(string animation) =>
        FigureBuilder.LengthOf(animation) ?? throw new ContentException($"figures have no animation \"{animation}\"");

    private void Check()
    {
        var actions = _conf.TimeLine!.Actions;
        long percent = actions.Where(action => action.Type == Kind.HpSettlement).Sum(action => action.HpSettlePercent);
        if (percent is not (0 or 100))
            throw new ContentException($"the hits of {skill} add up to {percent} per cent");
        if (actions.FirstOrDefault(action => action.StartFrame >= _conf.Length) is { } late)
            throw new ContentException($"{skill} has ended before its {late.Type} begins");
        if (actions.LastOrDefault(action => action.Type == Kind.MoveToOrBack) is { IsMoveTo: true })
            throw new ContentException($"the attacker of {skill} does not run back");
    }

    private SkillTimeline Plays(string animation, float from, float to) =>
        Add(Kind.PlaySpineAnimation, from, to, new() { PlaySpineAnimationName = animation });

    private SkillTimeline Show((string Name, SkeletalEffect Effect) added, EnumTarget target, bool underfoot) =>
        Add(Kind.SpineParticle, added.Effect.From, added.Effect.From, new()
        {
            Res = added.Name,
            SpineParticleName = added.Name,
            SpineParticleStartTarget = (uint)target,
            SpineParticleStartBonePoint = Feet,
            SpineParticleOnHeroDown = underfoot,
        });

    private SkillTimeline OnEach(Action<SkeletalEffect> draw, uint point, bool underfoot, bool inTurn)
    {
        (string name, SkeletalEffect effect) = Effect(draw);
        return Add(Kind.DefendSpineParticle, effect.From, effect.From, new()
        {
            Res = name,
            SingleDefendSpineParticleName = name,
            SingleDefendSpineParticleStartBonePoint = point,
            SingleDefendSpineParticleOnHeroDown = underfoot,
            SingleDefendSpineParticleIsStepType = inTurn,
        });
    }

    private (string Name, SkeletalEffect Effect) Effect(Action<SkeletalEffect> draw) => Effect($"effect{_conf.Resources.Count + 1}", draw);

    private (string Name, SkeletalEffect Effect) Effect(string name, Action<SkeletalEffect> draw)
    {
        var effect = new SkeletalEffect(_sheet);
        draw(effect);
        effect.SaveAs($"{Folder}/{name}");
        _conf.Resources.Add(new ClientSkillConfResource { Name = name, Path = name });
        return (name, effect);
    }

    private SkillTimeline Add(string kind, float from, float to, ClientSkillConfTimelineAction action) =>
        AddFrames(kind, FrameOf(from), FrameOf(to), action);

    private SkillTimeline AddFrames(string kind, uint from, uint to, ClientSkillConfTimelineAction action)
    {
        action.Index = (uint)_conf.TimeLine!.Actions.Count;
        action.Type = kind;
        action.StartFrame = from;
        action.EndFrame = to;
        _conf.TimeLine.Actions.Add(action);
        return this;
    }
}
