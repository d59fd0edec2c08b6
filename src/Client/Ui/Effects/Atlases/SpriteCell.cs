using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Time;

/// <summary>One sprite that a runtime atlas has been asked for, and those who show it.</summary>
public sealed class SpriteCell(string bundleName, string spriteName)
{
    private const float LeastUsingCount = 0.167f;
    private const float UsingCountDecay = 0.075f;

    /// <summary>Column and row.</summary>
    public Int2 offset;
    public Sprite? sprite;

    /// <summary>0 while it is shown; it sinks afterwards, the slower the more users it had. Nothing is released by it.</summary>
    public float usingDegree;
    public float maxUsingCount;
    public float latestUseTime;

    private readonly HashSet<IDynamicAtlasSprite> _dynamicImages = [];

    /// <summary>Whether its pixels are in the texture.</summary>
    public bool Loaded { get; set; }

    public int GetUsingCount() => _dynamicImages.Count;

    public void AddImage(IDynamicAtlasSprite holder, int version)
    {
        _dynamicImages.Add(holder);
        latestUseTime = GameClock.Now;
        if (Loaded && version == holder.Version)
            holder.ResetSprite(sprite);
    }

    public void RemoveImage(IDynamicAtlasSprite holder) => _dynamicImages.Remove(holder);

    /// <summary>Makes the sprite of a loaded cell anew, over that rectangle of the texture.</summary>
    public void Update(string bundleName, string spriteName, Int2 offset, int x, int y, int width, int height, Texture texture)
    {
        if (!Loaded)
            return;
        this.offset = offset;
        sprite = new Sprite(texture, new Rect(x, y, width, height), new Vector2(0.5f))
        {
            Name = $"{bundleName}.{spriteName}@[{offset.X},{offset.Y}]",
        };
    }

    /// <summary>Hands the sprite, or null, to every user.</summary>
    public void ResetAllTargetSprite()
    {
        foreach (IDynamicAtlasSprite user in _dynamicImages.ToArray())
        {
            if (user.GetBundleName() == bundleName && user.GetSpriteName() == spriteName)
                user.ResetSprite(sprite);
            else
                Debug.LogError("[DynAtlas]: inconsistent sprite:" + user);
        }
    }

    public void SetNullSprite() => (sprite, offset) = (null, EquilateralCellDynamicAtlas.INVALID_OFFSET);

    public void Destroy() => (sprite, Loaded) = (null, false);

    /// <summary>One step of the periodic check, whatever time it spans.</summary>
    public float ReduceDestroyDegree(float deltaTime)
    {
        int users = GetUsingCount();
        maxUsingCount = users > 0 ? users : Math.Max(LeastUsingCount, maxUsingCount - UsingCountDecay);
        usingDegree = users > 0 ? 0 : usingDegree - 1 / maxUsingCount;
        return usingDegree;
    }
}
