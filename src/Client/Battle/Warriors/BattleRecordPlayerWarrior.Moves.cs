using System.Numerics;
using Engine.Scene;
using Engine.Tweening;

// All moves take the model away from the warrior's own object, which keeps its place in the formation. They run on the engine's time:
// callers divide by the battle's time scale, and a pause halts them.
public partial class BattleRecordPlayerWarrior
{
    /// <summary>The animation that ends with the move under way.</summary>
    private string? moveEndAniName;

    /// <summary>For whom it has stepped in, while that move lasts.</summary>
    private BattleRecordPlayerWarrior? _aided;

    /// <param name="isLeft">Whether it reels to the left.</param>
    public void Defend(bool isReBack, bool isLeft)
    {
        if (IsDead)
            return;
        PlayAnimation(RoleActionAniNames.HIT, loop: false);
        if (isReBack && HeroConfig?.Type != Formation.BossType)
            MissMove(isLeft);
    }

    [ForScripts]
    public void DefendEnd()
    {
    }

    /// <summary>A step back and forth again.</summary>
    public void MissMove(bool isLeft)
    {
        if (IsDead || _containerRoles == null)
            return;

        float away = BattleDataSystemUtils.BattleDefendDisVelocity * (isLeft ? -1 : 1);
        float seconds = BattleDataSystemUtils.BattleDefendDisBackDuration;
        new TweenSequence()
            .Append(_containerRoles.TweenLocalPosition(TweenAxis.X, GetOriginalPos.X + away, seconds))
            .Append(_containerRoles.TweenLocalPosition(TweenAxis.X, GetOriginalPos.X, seconds))
            .Id(_containerRoles);
    }

    /// <param name="moveVelocity">An offset from the target, as side 1 sees it.</param>
    public void MoveTo(Transform? warriorMoveTo, Vector2 moveVelocity, float moveDuration, Ease moveType)
    {
        if (warriorMoveTo == null || _containerRoles == null)
            return;
        Vector2 offset = BattleDataSystemUtils.IsBattleFight ? moveVelocity : moveVelocity * BattleDataSystemUtils.levelVelocity;
        RunTo(Beside(warriorMoveTo, offset), moveDuration, moveType);
    }

    public void MoveBack(float moveTime, Ease moveType)
    {
        if (_containerRoles != null)
            RunTo(GetOriginalPos, moveTime, moveType);
    }

    /// <summary>Goes there, waits and comes back; then the named animation is ended.</summary>
    public void MoveToEndBack(
        Transform? warriorMoveTo, Vector2 moveToVelocity, float moveDuration, float moveToWaitTime, float moveEndDuration,
        Ease moveType, string? aniName)
    {
        if (warriorMoveTo == null || _containerRoles == null)
            return;

        BeginMove();
        moveEndAniName = aniName;
        _aided = warriorMoveTo.Get<BattleRecordPlayerWarrior>();
        new TweenSequence()
            .Append(_containerRoles.TweenLocalPosition(Beside(warriorMoveTo, moveToVelocity), moveDuration).Ease(moveType))
            .AppendPause(moveToWaitTime)
            .Append(_containerRoles.TweenLocalPosition(GetOriginalPos, moveEndDuration).Ease(moveType))
            .Id(_containerRoles)
            .OnComplete(() =>
            {
                // One who has fallen on the way must not play its death again.
                if (!string.IsNullOrEmpty(moveEndAniName) && !IsDead)
                    RemoveAnimationWeight(moveEndAniName);
                moveEndAniName = null;
                _aided = null;
            });
    }

    /// <summary>Halts the move under way, or lets it go on.</summary>
    internal void HoldMove(bool isHeld) => Tween.PauseAllOn(_containerRoles, isHeld);

    private protected override void StopMoving()
    {
        base.StopMoving();
        _aided = null;
    }

    private void RunTo(Vector3 position, float seconds, Ease ease)
    {
        BeginMove();
        _containerRoles!.TweenLocalPosition(position, seconds).Ease(ease);
    }

    /// <summary>
    /// Ends the move before it. That may last longer, as it takes no notice of the battle's speed or was begun at a lower one, and would
    /// then carry the model off again.
    /// </summary>
    private void BeginMove()
    {
        StopMoving();
        if (!IsDead)
            DropAnimation(moveEndAniName);
        moveEndAniName = null;
    }

    // A hair's breadth lower than the target, so that the one who comes is drawn in front.
    private Vector3 Beside(Transform target, Vector2 offset) =>
        MoveSpace.PointToLocal(target.Position)
        + new Vector3(_gamerIndex == Formation.OwnSide ? offset : -offset, 0)
        - Vector3.UnitY * BattleDataSystemUtils.BattleMoveDetla_Y;
}
