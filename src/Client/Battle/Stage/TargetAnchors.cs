/*
 * Turns a kind of target and the positions aimed at into a transform or a WarriorProperty. The
 * scene is reached only through the four functions passed in, so the same rules serve fights with
 * different layouts. Callers reduce their input with PositionsOf or Present, then ask Find or
 * FindProperty. One kind moves a shared anchor as part of the lookup, so such a query changes the
 * scene.
 */
using System.Numerics;
using Engine.Scene;
using Pbdef;

/// <summary>Finds the anchors that depend on where a skill's targets stand. Each kind of fight says how its scene is laid out.</summary>
/// <param name="placeOf">By side and index of the place, 0 to 5.</param>
/// <param name="centre">The middle of the field.</param>
/// <param name="movable">An anchor that may be moved to wherever it is needed.</param>
internal sealed class TargetAnchors(
    Func<uint, uint, BattleRecordPlayerWarrior?> warriorAt, Func<uint, int, Transform?> placeOf,
    Func<SceneObject?> centre, Func<SceneObject?> movable)
{
    /// <summary>
    /// Indices of places, counted from 0: these are positions 2 and 5.
    /// </summary>
    private const int FrontMiddle = 1, BackMiddle = 4;

    public static Transform? TransformOf(SceneObject? anchor) => anchor != null ? anchor.Transform : null;

    public static NormalBattleStepWarriorPos[] PositionsOf(IEnumerable<NormalBattleDefender?>? defenders) =>
        Present(defenders?.Select(defender => defender?.Defender?.WarriorPos));

    /// <summary>
    /// OfType drops null entries, and a null sequence becomes an empty array, so the lookups below
    /// need no null checks.
    /// </summary>
    public static NormalBattleStepWarriorPos[] Present(IEnumerable<NormalBattleStepWarriorPos?>? positions) =>
        [.. positions?.OfType<NormalBattleStepWarriorPos>() ?? []];

    public List<Transform> WarriorsAt(NormalBattleStepWarriorPos[] targets) => [.. targets.Select(WarriorAt).OfType<Transform>()];

    /// <summary>Null for the centres of the sides, on which the kinds of fight differ.</summary>
    public Transform? Find(EnumTarget kind, NormalBattleStepWarriorPos[] targets) => kind switch
    {
        EnumTarget.AttackerTarget => targets is [var first, ..] ? WarriorAt(first) : null,
        EnumTarget.CenterOfAlly => TransformOf(centre()),
        EnumTarget.TargetMiddleOfCol => First(targets, MiddlePlace),
        EnumTarget.TargetFrontOfRow => First(targets, FrontPlace),
        EnumTarget.TargetMiddleOfMiddle => First(targets, MoveLevelWith),
        _ => null,
    };

    /// <summary>
    /// Only TargetMiddleOfMiddle and TargetFrontOfRow set a position; other kinds end with the
    /// default value.
    /// </summary>
    public WarriorProperty FindProperty(EnumTarget kind, NormalBattleStepWarriorPos[] targets)
    {
        WarriorProperty found = default;
        foreach (NormalBattleStepWarriorPos target in targets)
        {
            // A later warrior replaces an earlier one, while a missing one leaves the last found
            // in place.
            found.parentTrans = WarriorAt(target) ?? found.parentTrans;
            // Returns at the first target whose anchor can be placed, so warriors of later targets
            // are not considered.
            if (kind == EnumTarget.TargetMiddleOfMiddle && MoveLevelWith(target) is { } middle)
                return found with { targetWorldPosition = middle.Position };
            if (kind == EnumTarget.TargetFrontOfRow && FrontPlace(target) is { } front)
                found.targetWorldPosition = front.Position;
        }
        // A zero position counts as not found, so half-filled results are not handed out from
        // here.
        return found.parentTrans != null && found.targetWorldPosition != Vector3.Zero ? found : default;
    }

    /// <summary>
    /// Evaluated lazily and stopped at the first hit. With MoveLevelWith this matters, since going
    /// on would move the shared anchor again for later targets.
    /// </summary>
    private static Transform? First(NormalBattleStepWarriorPos[] targets, Func<NormalBattleStepWarriorPos, Transform?> anchorOf) =>
        targets.Select(anchorOf).FirstOrDefault(anchor => anchor != null);

    private Transform? WarriorAt(NormalBattleStepWarriorPos target) => warriorAt(target.GamerIndex, target.WarriorPos)?.Transform;

    private Transform? FrontPlace(NormalBattleStepWarriorPos target) =>
        Formation.IsPlace(target.WarriorPos) ? placeOf(target.GamerIndex, Formation.PairOf(target.WarriorPos)) : null;

    /// <summary>
    /// A target in the back row gives index 4, one in front gives index 1, both on the target's own
    /// side.
    /// </summary>
    private Transform? MiddlePlace(NormalBattleStepWarriorPos target) => Formation.IsPlace(target.WarriorPos)
        ? placeOf(target.GamerIndex, Formation.IsBehind(target.WarriorPos) ? BackMiddle : FrontMiddle)
        : null;

    /// <summary>
    /// Takes X from the middle of the field and Y from the target's front place: a centre at (0,
    /// 10) and a place at (-300, 120) put the anchor at (0, 120). The same anchor is returned each
    /// time, so a transform kept from an earlier call moves with the next one.
    /// </summary>
    private Transform? MoveLevelWith(NormalBattleStepWarriorPos target)
    {
        if (FrontPlace(target) is not RectTransform place
            || TransformOf(centre()) is not RectTransform middle
            || TransformOf(movable()) is not RectTransform anchor)
        {
            // All three have to exist and be RectTransforms; otherwise the anchor stays where it
            // was.
            return null;
        }

        anchor.AnchoredPosition = new Vector2(middle.AnchoredPosition.X, place.AnchoredPosition.Y);
        return anchor;
    }
}
