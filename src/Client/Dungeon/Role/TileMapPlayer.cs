using System.Numerics;
using Engine.Particles;
using Engine.Scene;

/// <summary>On the role's object, in dungeon and mission maps: names its picture and its footprints.</summary>
public sealed class TileMapPlayer : Component
{
    private const float JumpHeight = 30;

    /// <summary>The picture, which is lifted in a hop.</summary>
    public Transform? PlayerRoot;

    public ParticleSystem?[] PlayerFootPrints = [];

    /// <summary>Moves the whole object in an arc between two local places.</summary>
    public void StartJump(float time, Vector3 startPos, Vector3 endPos) =>
        Travel.Over(time, share => Transform.LocalPosition = GetPoint(startPos, endPos, share, JumpHeight)).EndsWith(this);

    private static Vector3 GetPoint(Vector3 start, Vector3 end, float t, float height) =>
        Vector3.Lerp(start, end, t) + Vector3.UnitY * height * MathF.Sin(MathF.PI * t);
}
