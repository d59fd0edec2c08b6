using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>What handlers are told about a pointer. Each pointer uses one of these for all its events: copy what must be kept.</summary>
public sealed class PointerEvent
{
    /// <summary>Window pixels from the lower left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The movement in this frame, in pixels.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>The camera that showed what was pressed; null on an overlay canvas.</summary>
    public Camera? PressCamera { get; set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object of the topmost graphic under the pointer.</summary>
    public SceneObject? Hit { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>The finger's id, −1 for the mouse.</summary>
    public int PointerId { get; set; }

    /// <summary>0 is the left button and every touch; no other button raises events.</summary>
    public int ButtonId { get; set; }

    /// <summary>2 for the second press of a double click, and so on.</summary>
    public int ClickCount { get; set; }

    /// <summary>Notches of the wheel, y away from the user.</summary>
    public Vector2 Scroll { get; set; }
}
