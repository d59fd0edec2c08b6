using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.UI;
using Pbdef;

/// <summary>
/// What floats up from a warrior besides numbers: a dodge, the mark of a restrained tribe, names of buffs and skills. Texts queue, so
/// that those of one moment do not cover one another. All of it pauses with the battle, but never hurries.
/// </summary>
public sealed class BattleRecordPlayerWarriorModeAnimationManager : Component
{
    private const int FramesBetweenTexts = 10;
    private const int FreeTextTemplate = 2;

    private static readonly Vector3 RestraintPosition = new(0, 55, 0);

    public CommonAniationComplete? _objTemplateDodge, _objRestrainEffect;

    /// <summary>The second child of each carries its text.</summary>
    public CommonAniationComplete? _objGoodBuffEffect, _objBadBuffEffect, _objDeaSkillEffect;

    private readonly List<Animator> commonAnimations = [];

    // Made when they are asked for, and inactive until their turn; null for a text that cannot be shown.
    private readonly Queue<SceneObject?> playValues = [];
    private int frame;

    public override void Enabled()
    {
        EventCenter.AddListener(BattleEvents.ScaleChanged, OnScaleChanged);
        OnScaleChanged(BattleRecordPlayerTimelineContext.TimeScale);
    }

    public override void EachFrame()
    {
        if (playValues.Count == 0)
            return;

        frame++;
        if (frame < FramesBetweenTexts)
            return;
        frame = 0;
        ObjectUtils.SetSceneObjectActiveStateSafe(true, playValues.Dequeue());
    }

    public override void Disabled() => EventCenter.RemoveListener(BattleEvents.ScaleChanged, OnScaleChanged);

    /// <summary>The number alone tells a critical hit.</summary>
    [ForScripts]
    public void PlayAttackModeAnimation(BattleRecordPlayerWarrior? warrior, NormalBattleStepAttackMode attackMode, int attackValue)
    {
    }

    public void PlayDefendModeAnimation(BattleRecordPlayerWarrior? warrior, NormalBattleStepDefendMode defendMode) =>
        Show(_objTemplateDodge);

    public void PlayTribeRestrainAnimation() => Show(_objRestrainEffect)?.LocalPosition = RestraintPosition;

    public void PlayInstantEffect(BUFF_CONF? buff)
    {
        if (buff != null)
            playValues.Enqueue(InsEffect((int)buff.GainType - 1, TableText.Of(buff.Name)));
    }

    public void PlayOnlyTextEffect(string? msg)
    {
        if (!string.IsNullOrWhiteSpace(msg) && _objDeaSkillEffect != null)
            playValues.Enqueue(InsEffect(FreeTextTemplate, TableText.Of(msg)));
    }

    public CommonAniationComplete? GetTempleteByIndex(int index) => index switch
    {
        0 => _objGoodBuffEffect,
        1 => _objBadBuffEffect,
        FreeTextTemplate => _objDeaSkillEffect,
        _ => null,
    };

    private static float SpeedAt(float timeScale) => timeScale > 0 ? 1 : 0;

    /// <summary>Does all the work of showing a text, so that the frame of its turn has none, and leaves it inactive.</summary>
    private SceneObject? InsEffect(int template, string text)
    {
        if (text.Contains('|') || Show(GetTempleteByIndex(template)) is not { } made)
            return null;

        if (made.ChildCount > 1)
            made.Child(1).Get<Text>()?.Content = text;
        BattlePreloader.Prepare(made.Owner);
        made.Owner.Active = false;
        return made.Owner;
    }

    private Transform? Show(CommonAniationComplete? template)
    {
        if (template == null || this == null)
            return null;

        SceneObject effect = ObjectUtils.InstantiateObjectAndSetToRaw(template.Owner, Transform);
        Animator? animator = effect.Get<Animator>();
        if (animator != null)
        {
            animator.Speed = SpeedAt(BattleRecordPlayerTimelineContext.TimeScale);
            commonAnimations.RemoveAll(Missing);
            commonAnimations.Add(animator);
        }
        effect.Get<CommonAniationComplete>()!.OnAnimationComplete = _ => Destroy(effect);
        return effect.Transform;
    }

    private void OnScaleChanged(object? arg)
    {
        if (arg is float timeScale)
            commonAnimations.ForEach(animator => AnimationUtils.SetAnimatiorSpeed(animator, SpeedAt(timeScale)));
    }
}
