using Engine.Animation;
using Engine.Scene;
using Engine.UI;
using Pbdef;

/// <summary>One floating number. It pauses with the battle but never hurries, and returns to its pool when its animation ends.</summary>
public sealed class BattleRecordPlayerDamageText : Component
{
    /// <summary>The flags of its animator: for a hit by itself, and for one of a series.</summary>
    public const string SingleHit = "bloodSingle", HitOfSeries = "bloodContinue";

    public Text? _redtext, _whitetext, _orangetext, _bluetext, _purpletext, _greentext;

    /// <summary>Marks that go with those colours; the green one only with a critical healing.</summary>
    public SceneObject? _redHintObj, _greenHintObj, _blueHintObj;

    /// <summary>On the object that has the animator.</summary>
    public CommonAniationComplete? _animEnd;

    [ForScripts]
    public bool isRecycleByPool;

    private readonly Action<object?> _onScaleChanged;
    private Animator? damageTextAnimator;

    public BattleRecordPlayerDamageText() => _onScaleChanged = FreezeEffect;

    public override void Created()
    {
        if (_animEnd != null)
            damageTextAnimator = _animEnd.Get<Animator>();
    }

    public override void Enabled()
    {
        if (BattleDataSystemUtils.IsBattleFight)
            EventCenter.AddListener(BattleEvents.ScaleChanged, _onScaleChanged);

        // The animation of a number that was hidden does not go on, so it would stay for good.
        if (BattlePool.IsShown(Owner))
            BattlePool.RecycleDamageText(Owner);
    }

    public override void Disabled() => EventCenter.RemoveListener(BattleEvents.ScaleChanged, _onScaleChanged);

    /// <param name="pool">Is not read: all numbers go back to the <see cref="BattlePool"/>.</param>
    public void SetText(
        string paramName, ObjectPool? pool, float timeScale, DamageTextType damageTextType, string text,
        NormalBattleStepAttackMode attackMode)
    {
        if (_animEnd != null)
        {
            _animEnd.OnAnimationComplete = OnAnimationComplete;
            AnimationUtils.PlayAnimationOnly(_animEnd.Owner, paramName, true);
        }
        FreezeEffect(timeScale);

        Write(_redtext, DamageTextType.Red);
        Write(_whitetext, DamageTextType.White);
        Write(_orangetext, DamageTextType.Orange);
        Write(_bluetext, DamageTextType.Blue);
        Write(_purpletext, DamageTextType.Purple);
        Write(_greentext, DamageTextType.Green);
        ObjectUtils.SetSceneObjectActiveStateSafe(damageTextType == DamageTextType.Red, _redHintObj);
        ObjectUtils.SetSceneObjectActiveStateSafe(damageTextType == DamageTextType.Blue, _blueHintObj);
        ObjectUtils.SetSceneObjectActiveStateSafe(
            damageTextType == DamageTextType.Green && attackMode == NormalBattleStepAttackMode.NbsattkModeCrit, _greenHintObj);

        void Write(Text? label, DamageTextType kind)
        {
            ObjectUtils.SetSceneObjectActiveStateSafe(kind == damageTextType, label);
            if (kind == damageTextType)
                ObjectUtils.SetTextSafe(label, text);
        }
    }

    /// <summary>Always null, as there are six.</summary>
    [ForScripts]
    public Text? GetTextComponent() => null;

    private void FreezeEffect(object? arg)
    {
        if (arg is float timeScale)
            AnimationUtils.SetAnimatiorSpeed(damageTextAnimator, timeScale > 0 ? 1 : 0);
    }

    private void OnAnimationComplete(SceneObject animated) => BattlePool.RecycleDamageText(Owner);
}
