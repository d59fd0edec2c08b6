/*
 * Created records the coin's resting pose and derives the top of the hop and the tilt from it.
 * Enabled starts the turn, the size change and the path side by side, and Disabled ends them and
 * puts the pose back, so that each run starts alike.
 */
using System.Numerics;
using Engine.Scene;
using Engine.Tweening;

/// <summary>A development aid: whenever it is enabled a coin hops to its goal and vanishes there.</summary>
public sealed class TestScript : Component
{
    public RectTransform goldRect = null!, endRect = null!;
    public float rotateZ = 50, height = 25;

    private Quaternion initRotation, rotateQuaternion;
    private Vector3 initScale;
    private Vector2 initAnchorPos, middleAnchorPos;

    public override void Created()
    {
        initRotation = goldRect.LocalRotation;
        initScale = goldRect.LocalScale;
        initAnchorPos = goldRect.AnchoredPosition;
        float way = endRect.AnchoredPosition.X - initAnchorPos.X;
        // For a goal 200 to the right and a height of 25, the top lies at (100, 25) from the
        // start; the goal's own height plays no part.
        middleAnchorPos = initAnchorPos + new Vector2(way / 2, height);
        rotateQuaternion = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(way > 0 ? -rotateZ : rotateZ));
    }

    public override void Enabled()
    {
        // All three motions take 0.2 seconds: 0.01 + 0.18 + 0.01 for the size and 0.12 + 0.08 for
        // the path.
        Tween.Value(() => 0f, share => goldRect.LocalRotation = Quaternion.Slerp(initRotation, rotateQuaternion, share), 1, 0.2f).Id(this);
        new TweenSequence()
            .Append(goldRect.TweenScale(1.3f, 0.01f))
            .Append(goldRect.TweenScale(0.95f, 0.18f).Ease(Ease.InQuad))
            .Append(goldRect.TweenScale(Vector3.UnitZ, 0.01f))
            .Id(this);
        new TweenSequence()
            .Append(goldRect.TweenAnchoredPosition(middleAnchorPos, 0.12f).Ease(Ease.OutQuad))
            .Append(goldRect.TweenAnchoredPosition(endRect.AnchoredPosition, 0.08f).Ease(Ease.InQuad))
            .Id(this);
    }

    public override void Disabled()
    {
        // Comes first, since a tween still running could overwrite the restored pose.
        Tween.KillAllOn(this);
        goldRect.LocalRotation = initRotation;
        goldRect.LocalScale = initScale;
        goldRect.AnchoredPosition = initAnchorPos;
    }
}
