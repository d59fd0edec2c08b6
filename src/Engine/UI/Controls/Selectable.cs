using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>
/// Base of the controls: it knows whether it may be used, is hovered, pressed or selected, and shows that on its <see cref="Face"/>.
/// One that is not interactable still takes its events, so they reach nothing behind it.
/// </summary>
[NeedsRectTransform]
public class Selectable : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    private static readonly List<Selectable> Moved = [];
    private static Selectable? _selected;

    private bool _isHovered;
    private bool _isPressed;

    static Selectable() => GameLoop.Resetting += Moved.Clear;

    /// <summary>The control that has the keyboard: the one pressed last, or null after a press beside all.</summary>
    public static Selectable? Selected
    {
        get => _selected;
        set
        {
            if (ReferenceEquals(value, _selected))
                return;
            Selectable? before = _selected;
            _selected = value;
            before?.SelectionChanged(false);
            if (ReferenceEquals(value, _selected))
                value?.SelectionChanged(true);
        }
    }

    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            PermissionChanged();
        }
    } = true;

    /// <summary>The image that shows the sprite of the state; its own sprite serves where there is none.</summary>
    [Authored]
    public Image? Face { get; set; }

    [Authored]
    public Sprite? HoveredSprite { get; set; }

    [Authored]
    public Sprite? PressedSprite { get; set; }

    [Authored]
    public Sprite? OffSprite { get; set; }

    /// <summary>What goes down with the face, such as a button's label.</summary>
    [Authored]
    public RectTransform? Sinks { get; set; }

    /// <summary>How far <see cref="Sinks"/> moves while the control is pressed.</summary>
    [Authored]
    public Vector2 SinkOffset { get; set; }

    /// <summary>A label that takes <see cref="OffColor"/> while the control is off, and <see cref="OnColor"/> afterwards.</summary>
    [Authored]
    public Graphic? Lettering { get; set; }

    [Authored]
    public Color OnColor { get; set; } = Color.White;

    [Authored]
    public Color OffColor { get; set; } = Color.Grey;

    /// <summary>Copied together with the look that it describes; a copy then finds a state and a look of its own.</summary>
    [Authored]
    public ControlState State { get; private set; }

    public Signal<ControlState> StateChanged { get; } = new();

    /// <summary>Live, interactable, and not barred by a canvas group.</summary>
    public bool IsUsable => IsLive && IsAllowed;

    public RectTransform RectTransform => (RectTransform)Transform;

    private bool IsAllowed => Interactable && (Owner is null || CanvasGroup.AllowsInteraction(Transform));

    public override void Enabled() => ShowState();

    public override void Disabled()
    {
        _isHovered = _isPressed = false;
        Deselect();
        ShowState();
    }

    public virtual void PointerEnter(PointerEvent pointer) => Note(ref _isHovered, true);

    public virtual void PointerExit(PointerEvent pointer) => Note(ref _isHovered, false);

    public virtual void PointerDown(PointerEvent pointer) => Note(ref _isPressed, true);

    public virtual void PointerUp(PointerEvent pointer) => Note(ref _isPressed, false);

    internal override void OnAncestryChanged()
    {
        if (Owner.ActiveInScene)
            Moved.Add(this);
    }

    /// <summary>Lets the controls that have come below other groups show it.</summary>
    internal static void FollowMoves()
    {
        // A listener may move further ones, which have their turn at the next call.
        int count = Moved.Count;
        for (int i = 0; i < count; i++)
        {
            if (Moved[i] != null)
                Guarded.Run(static control => control.PermissionChanged(), Moved[i], Moved[i]);
        }
        Moved.RemoveRange(0, count);
    }

    /// <summary>Its own <see cref="Interactable"/> has changed, or that of a group above it.</summary>
    internal void PermissionChanged()
    {
        if (!IsAllowed)
            Deselect();
        ShowState();
    }

    protected virtual void SelectionChanged(bool isSelected)
    {
    }

    private protected void Deselect()
    {
        if (ReferenceEquals(_selected, this))
            Selected = null;
    }

    private void Note(ref bool flag, bool value)
    {
        flag = value;
        ShowState();
    }

    private void ShowState()
    {
        // Before it is first live, its settings may still be arriving from a file.
        if (!IsLive && State == ControlState.Normal)
            return;

        ControlState state =
            !IsAllowed ? ControlState.Off
            : !_isHovered || !IsUsable ? ControlState.Normal
            : _isPressed ? ControlState.Pressed : ControlState.Hovered;
        if (Face != null)
        {
            Face!.OverrideSprite = state switch
            {
                ControlState.Hovered => HoveredSprite,
                ControlState.Pressed => PressedSprite,
                ControlState.Off => OffSprite,
                _ => null,
            };
        }
        if (state == State)
            return;

        if (Sinks != null && (state == ControlState.Pressed || State == ControlState.Pressed))
            Sinks!.AnchoredPosition += state == ControlState.Pressed ? SinkOffset : -SinkOffset;
        if (Lettering != null && (state == ControlState.Off || State == ControlState.Off))
            Lettering.Color = state == ControlState.Off ? OffColor : OnColor;
        State = state;
        StateChanged.Invoke(state);
    }
}
