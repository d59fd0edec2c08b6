/*
 * Throws coins and orbs out of a fallen monster and sends them on to a collecting point.
 * CreateReward draws how many of each to make, and Drop instantiates them one by one, each with a
 * tween sequence that ends in Collect. The rewards list lets TestDesztroy clear them early.
 * Collect destroys items without unlisting them, so the next CreateReward first sweeps the dead
 * entries out.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using glib;

/// <summary>The coins and orbs that burst from a fallen monster, bounce, rest a moment, and fly off to be collected.</summary>
public sealed class BattleLevelRewardManager : Component
{
    private const float ItemScale = 0.5f, ArcHeight = 30;
    private const float BounceSeconds = 0.2f, RestSeconds = 0.5f, CollectSeconds = 0.5f;

    /// <summary>How far from the monster an item may land.</summary>
    private static readonly Vector2 Scatter = new(100, 30);

    /// <summary>Where they fly to; without it they stay on the ground.</summary>
    public SceneObject? boxMovePoint;
    public SceneObject? goldTemplate, expTemplate;

    private readonly List<SceneObject> rewards = [];

    public DynamicAtlasImage? GoldImage() => goldTemplate != null ? goldTemplate.Get<DynamicAtlasImage>() : null;

    public DynamicAtlasImage? ExpImage() => expTemplate != null ? expTemplate.Get<DynamicAtlasImage>() : null;

    /// <param name="pos">In the space of the parent.</param>
    public void CreateReward(Vector3 pos, Transform? parent)
    {
        rewards.RemoveAll(Missing);
        G.RandomManager.Initialize(null);
        int coins = G.RandomManager.Int(3, 5);
        int orbs = G.RandomManager.Int(3, 5);
        foreach (SceneObject? template in Enumerable.Repeat(goldTemplate, coins).Concat(Enumerable.Repeat(expTemplate, orbs)))
        {
            if (template != null)
                Drop(template, pos, parent);
        }
    }

    /// <summary>Destroys all items that are still about.</summary>
    public void TestDesztroy()
    {
        rewards.ForEach(item => Destroy(item));
        rewards.Clear();
    }

    private void Drop(SceneObject template, Vector3 start, Transform? parent)
    {
        // Without a parent the item joins the template's own, and start is then taken in that
        // space.
        Transform item = ObjectUtils.InstantiateObjectAndSetToRaw(template, parent != null ? parent : template.Transform.Parent).Transform;
        item.LocalPosition = start;
        item.LocalScale = new Vector3(ItemScale);
        rewards.Add(item.Owner);

        RandomSource random = RandomSource.Shared;
        var landing = new Vector3(start.X + random.Range(-Scatter.X, Scatter.X), start.Y + random.Range(-Scatter.Y, Scatter.Y), 0);
        int spin = landing.X > start.X ? random.Range(-50, 0) : random.Range(0, 100);
        // From spawning to Collect takes about 1 to 1.3 seconds: 0.3 to 0.6 of flight, 0.2 of
        // bounce and 0.5 of rest.
        new TweenSequence()
            .Append(Tween.Value(() => 0f, Fly, 1, random.Range(0.3f, 0.6f)).Ease(Ease.Linear))
            .Append(item.TweenPunchPosition(new Vector3(0, 5, 0), BounceSeconds, vibrations: 5).Ease(Ease.InOutQuart))
            .AppendPause(RestSeconds)
            .OnComplete(() => Collect(item));

        void Fly(float progress)
        {
            item.LocalEulerAngles = new Vector3(0, 0, spin * progress);
            // X goes straight from start to landing, but Y is replaced by an arc over the landing
            // height: at progress 0.5 the sine is 1 and the item is 30 above it, at 1 it is back
            // down.
            item.LocalPosition = Vector3.Lerp(start, landing, progress) with { Y = landing.Y + ArcHeight * MathF.Sin(progress * MathF.PI) };
        }
    }

    private void Collect(Transform item)
    {
        // TestDesztroy may have destroyed the item while its sequence was still running.
        if (boxMovePoint != null && item != null)
            item.TweenPosition(boxMovePoint.Transform.Position, CollectSeconds).Ease(Ease.Linear).OnComplete(() => Destroy(item.Owner));
    }
}
