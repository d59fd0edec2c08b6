using System.Numerics;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>A component beside a graphic that may refuse a hit, so that the pointer reaches what lies behind.</summary>
public interface IPointerFilter
{
    /// <param name="camera">Null on an overlay canvas.</param>
    bool AcceptsHit(Vector2 screenPoint, Camera? camera);
}
