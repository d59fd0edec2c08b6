using System.Numerics;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Darkens the field for a big skill, and lifts those who take part in it above the dark.</summary>
public sealed class BattleRecordBlackMaskManager : Component
{
    /// <summary>Is hidden by a scale of zero.</summary>
    public Image? blackMask;

    /// <summary>The layer of the lifted warriors, and that of the effects below all warriors; siblings of the mask.</summary>
    public Transform? blackMaskWarriorContent, allDownEffectParent;

    private readonly List<BattleRecordPlayerWarrior> targetWarriors = [];
    private int blackMaskSlibingIndex = 1;

    public override void Created()
    {
        if (blackMaskWarriorContent != null)
            blackMaskSlibingIndex = blackMaskWarriorContent.SiblingIndex;
    }

    public void Add(BattleRecordPlayerWarrior? warrior)
    {
        if (blackMask == null || warrior == null)
            return;

        allDownEffectParent?.SiblingIndex = blackMaskSlibingIndex - 1;
        blackMask.Transform.LocalScale = Vector3.One;
        Fade(BattleDataSystemUtils.blackMaskFadeInValue, BattleDataSystemUtils.GetBlackMaskFadeInTimeByBatlteTimeScale());
        Lift([warrior], blackMaskWarriorContent);
    }

    /// <summary>Makes the warriors children of the mask, which stays as it is.</summary>
    public void Add(List<BattleRecordPlayerWarrior>? warriors)
    {
        if (blackMask != null && warriors is { Count: > 0 })
            Lift(warriors, blackMask.Transform);
    }

    /// <summary>Puts all back in their places, and lets the dark fade.</summary>
    public void Remove()
    {
        allDownEffectParent?.MoveFirst();
        Transform? field = BattleRecordPlayerTimelineContext.WarriorManager?.ContainerWarriorTrans;
        if (field != null)
        {
            foreach (BattleRecordPlayerWarrior warrior in targetWarriors.Where(warrior => warrior != null))
            {
                // A boss has a holder of its own.
                warrior.Transform.SetParent(warrior.OriginalParent != null ? warrior.OriginalParent : field);
                warrior.Transform.LocalScale = Vector3.One;
                warrior.Transform.LocalPosition = warrior.GetWarriorOriginalPos;
            }
            targetWarriors.Clear();
        }
        if (blackMask != null)
            Fade(0, BattleDataSystemUtils.GetBlackMaskFadeOutTimeByBatlteTimeScale()).OnComplete(Hide);
    }

    /// <summary>Hides the mask at once, and leaves the warriors where they are.</summary>
    public void Dispose()
    {
        targetWarriors.Clear();
        if (blackMask == null)
            return;
        Tween.KillAllOn(blackMask);
        Hide();
    }

    private void Lift(List<BattleRecordPlayerWarrior> warriors, Transform? layer)
    {
        targetWarriors.AddRange(warriors);
        foreach (BattleRecordPlayerWarrior warrior in targetWarriors)
        {
            if (warrior != null && layer != null)
                warrior.Transform.SetParent(layer);
        }
    }

    // Skills follow one another faster than the mask fades.
    private Tween Fade(float alpha, float seconds)
    {
        Tween.KillAllOn(blackMask);
        return blackMask!.TweenAlpha(alpha, seconds);
    }

    private void Hide()
    {
        blackMask!.Color = blackMask.Color.WithAlpha(0);
        blackMask.Transform.LocalScale = Vector3.Zero;
    }
}
