using System.Numerics;
using Engine.Tweening;

/// <summary>The player's figure on a map: its cell, its place and its walk. Local places are those of the role's parent.</summary>
public interface IDungeonMapRoleController
{
    /// <summary>Writing it does not move the picture.</summary>
    CellPos CurrentCellPos { get; set; }

    void TriggerRoleLeave();

    /// <summary>Puts the role on a cell at once, and saves that.</summary>
    void MoveToDirectly(CellPos targetPos);

    Vector3 GetLocalPositionByCellPos(CellPos targetPos);

    Vector3 GetCurrentLocalPositionByCellPos();

    Vector3 GetCurrentLocalPosition();

    /// <summary>
    /// Starts a walk, or redirects the present one after its jump. Arrival is announced on the target, however far it got.
    /// While a flight, ride or push carries the role, nothing happens.
    /// </summary>
    void MoveToByPath(bool canArrive, bool isNeighbor, CellPos targetPos, List<CellPos>? movePaths, Action? onMoveEndCallBack);

    /// <summary>Ends the walk where the role is, without an arrival.</summary>
    void StopRoleMarching();

    /// <summary>Lets the picture jump to a cell; the current cell stays.</summary>
    Tween CreateJumpTweener(CellPos targetPos);

    Vector3 ConvertCellToLocalPosition(CellPos targetPos);

    Vector3 ConvertCellToWorldPosition(CellPos targetPos);

    void SetCurrentLocalPosition(Vector3 localPosition);

    void SetCurrentWorldPosition(Vector3 worldPosition);

    Vector3 TransformToLocalPosition(Vector3 worldPosition);
}
