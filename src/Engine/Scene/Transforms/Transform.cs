using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Scene;

/// <summary>
/// The place of an object in the tree and in space: x right, y up, z away from the viewer, angles in degrees.
/// World values are computed when they are read, and are right at any moment.
/// </summary>
public partial class Transform : Component
{
    private Vector3 _localPosition;

    // A rectangle's own. They stand here so that all that a move touches lies side by side in memory.
    private protected Vector2 _anchoredPosition, _anchorPoint;

    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Vector3? _anglesAsSet = Vector3.Zero;

    // A stale transform has only stale ones below it, so marking stops at the first.
    private Matrix4x4 _world;
    private bool _isWorldStale = true;

    // Most objects are neither turned nor scaled, and are drawn with the axes of their parent without a matrix of their own.
    private bool _isOnlyShifted = true;
    private bool _wasReadWhileStale;

    internal Transform()
    {
    }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (Place(value))
                OnPlacedDirectly();
        }
    }

    [Authored]
    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (value != _localRotation && !IsDestroyed)
            {
                float length = value.LengthSquared();
                _localRotation = MathF.Abs(length - 1) < 1e-6f ? value : length > 0 ? Quaternion.Normalize(value) : Quaternion.Identity;
                _anglesAsSet = null;
                MarkReshaped();
            }
        }
    }

    /// <summary>Reads back as last set, each angle within 0 to 360, until the rotation is changed in another way.</summary>
    public Vector3 LocalEulerAngles
    {
        get => _anglesAsSet ?? Rotations.ToEuler(_localRotation);
        set
        {
            if (!IsDestroyed)
            {
                LocalRotation = Rotations.FromEuler(value);
                _anglesAsSet = Rotations.Wrap(value);
            }
        }
    }

    [Authored]
    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (value == _localScale || IsDestroyed)
                return;

            // What has no size is left out of the order of drawing.
            if (value == Vector3.Zero || _localScale == Vector3.Zero)
                HierarchyVersion++;
            _localScale = value;
            MarkReshaped();
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = _parent?.PointToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get => _parent is null ? _localRotation : _parent.Rotation * _localRotation;
        set => LocalRotation = _parent is null ? value : Quaternion.Conjugate(_parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => IsParentTurned ? Rotations.ToEuler(Rotation) : LocalEulerAngles;
        set
        {
            if (IsParentTurned)
            {
                Rotation = Rotations.FromEuler(value);
            }
            else
            {
                LocalEulerAngles = value;
            }
        }
    }

    /// <summary>The product of the scales down to here; only a guide where a turned child lies under an uneven scale.</summary>
    public Vector3 WorldScale => _parent is null ? _localScale : _parent.WorldScale * _localScale;

    public Vector3 Forward => DirectionToWorld(Vector3.UnitZ);

    /// <summary>For row vectors, as <see cref="Vector3.Transform(Vector3, Matrix4x4)"/> takes it.</summary>
    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (_isWorldStale)
                ComputeWorld();

            return ref _world;
        }
    }

    /// <summary>Whoever draws the object; told of moves under <see cref="WatcherSlot"/>.</summary>
    internal IMoveWatcher? Watcher { get; set; }

    internal int WatcherSlot { get; set; }

    /// <summary>The part of the position that is saved as such; a rectangle gets the rest from its anchors.</summary>
    [Authored("LocalPosition")]
    private protected virtual Vector3 SavedPosition
    {
        get => _localPosition;
        set => LocalPosition = value;
    }

    private bool IsParentTurned => _parent is not null && !_parent.Rotation.IsIdentity;

    public Vector3 PointToWorld(Vector3 point) => Vector3.Transform(point, LocalToWorld);

    /// <summary>Gives 0 on an axis whose scale is 0.</summary>
    public Vector3 PointToLocal(Vector3 point) => FromParentAxes((_parent?.PointToLocal(point) ?? point) - _localPosition);

    /// <summary>Turns and scales, but does not move.</summary>
    public Vector3 OffsetToWorld(Vector3 offset) => Vector3.TransformNormal(offset, LocalToWorld);

    public Vector3 OffsetToLocal(Vector3 offset) => FromParentAxes(_parent?.OffsetToLocal(offset) ?? offset);

    /// <summary>Only turns.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    /// <summary>Turns by Euler angles about the object's own axes, or about those of the world.</summary>
    public void Rotate(Vector3 angles, bool worldAxes = false)
    {
        if (worldAxes)
        {
            Rotation = Rotations.FromEuler(angles) * Rotation;
        }
        else
        {
            LocalRotation *= Rotations.FromEuler(angles);
        }
    }

    internal override void RunDestruction() => GameConsole.Warning("A transform goes only with its object.", this);

    /// <summary>For the watcher: the world matrix is that of the answer, with its origin shifted along its own axes.</summary>
    internal Transform Basis(out Vector3 shift)
    {
        bool borrowsAxes = _isOnlyShifted && _parent is not null;
        _wasReadWhileStale |= borrowsAxes;
        shift = borrowsAxes ? _localPosition : default;
        return borrowsAxes ? _parent! : this;
    }

    /// <summary>Takes over the local values of another transform.</summary>
    internal virtual void CopyPlacement(Transform source)
    {
        LocalPosition = source._localPosition;
        _localRotation = source._localRotation;
        _anglesAsSet = source._anglesAsSet;
        _localScale = source._localScale;
        MarkReshaped();
    }

    /// <summary>Sets the local position; answers whether it changed.</summary>
    private protected bool Place(Vector3 position)
    {
        if (position == _localPosition || IsDestroyed)
            return false;

        PlaceAnew(position);
        return true;
    }

    /// <summary>The same for callers who know that it changes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private protected void PlaceAnew(Vector3 position)
    {
        _localPosition = position;
        if (_isOnlyShifted && _children is null && _parent is not null && Watcher is { } watcher)
        {
            _isWorldStale = _wasReadWhileStale = true;
            watcher.Shifted(WatcherSlot, position);
        }
        else
        {
            MarkMoved();
        }
    }

    private protected virtual void OnPlacedDirectly()
    {
    }

    private static Vector3 Divide(Vector3 value, Vector3 by, Vector3 whereZero) => new(
        by.X == 0 ? whereZero.X : value.X / by.X,
        by.Y == 0 ? whereZero.Y : value.Y / by.Y,
        by.Z == 0 ? whereZero.Z : value.Z / by.Z);

    private Vector3 FromParentAxes(Vector3 offset) =>
        Divide(Vector3.Transform(offset, Quaternion.Conjugate(_localRotation)), _localScale, Vector3.Zero);

    private void MarkReshaped()
    {
        _isOnlyShifted = _localRotation.IsIdentity && _localScale == Vector3.One;
        MarkMoved();
    }

    private void MarkMoved()
    {
        if (_isWorldStale && !_wasReadWhileStale)
            return;

        (_isWorldStale, _wasReadWhileStale) = (true, false);
        Watcher?.Moved(WatcherSlot);
        foreach (Transform child in Children)
            child.MarkMoved();
    }

    private void ComputeWorld()
    {
        Matrix4x4 local = _localRotation.IsIdentity ? Matrix4x4.Identity : Matrix4x4.CreateFromQuaternion(_localRotation);
        local.X *= _localScale.X;
        local.Y *= _localScale.Y;
        local.Z *= _localScale.Z;
        local.W = new Vector4(_localPosition, 1);
        _world = _parent is null ? local : local * _parent.LocalToWorld;
        _isWorldStale = false;
    }
}
