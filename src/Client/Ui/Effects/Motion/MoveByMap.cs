using System.Collections;
using System.Numerics;
using Engine.Scene;

/// <summary>Walks a transform along positions and angles, one step for each <see cref="MoveNext"/>. Only positions are blended.</summary>
public sealed class MoveByMap : IEnumerator
{
    private readonly Transform? _target;
    private readonly Vector3[]? _positionMap;
    private readonly Vector3[]? _eulerAnglesMap;
    private readonly bool _isLocal;
    private float _current;
    private bool _hasStalled;

    public MoveByMap()
    {
    }

    public MoveByMap(Transform? target, Vector3[]? positionMap, Vector3[]? eulerAnglesMap, bool isLocal)
    {
        if (target == null)
            Debug.LogError("Target cannot be null.");
        _target = target;
        _positionMap = positionMap;
        _eulerAnglesMap = eulerAnglesMap;
        _isLocal = isLocal;
    }

    /// <summary>Entries of the map for each step. At 0 or less the walk places the target once and ends.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The place in the map of the next step.</summary>
    public object Current => _current;

    public bool MoveNext()
    {
        if (_positionMap is null || _target is null)
            throw new InvalidOperationException("The walk has no target or no positions.");
        if (_hasStalled)
            return false;

        int entry = (int)_current;
        bool moves = _current <= _positionMap.Length - 1, turns = _current <= _eulerAnglesMap?.Length - 1;
        if (moves)
        {
            Vector3 place = Vector3.Lerp(_positionMap[entry], _positionMap[(int)MathF.Ceiling(_current)], _current - entry);
            if (_isLocal)
                _target.LocalPosition = place;
            else
                _target.Position = place;
        }

        if (turns && _isLocal)
            _target.LocalEulerAngles = _eulerAnglesMap![entry];
        else if (turns)
            _target.EulerAngles = _eulerAnglesMap![entry];

        _hasStalled = Speed <= 0;
        _current += Math.Max(0, Speed);
        return moves || turns;
    }

    public void Reset() => (_current, _hasStalled) = (0, false);
}
