using System.Numerics;

/// <summary>What a map shows. No camera moves: the map's root is panned under a fixed view.</summary>
public interface IDungeonMapCamera
{
    /// <summary>Reads false also while an animation or a movement has the view; what is written meanwhile holds after it.</summary>
    bool Enable { get; set; }

    /// <summary>Follows the role in a way that the player cannot end by dragging.</summary>
    void StartRoleFollowingTemp();

    void StopRoleFollowingTemp();

    /// <summary>Follows the role until the player drags the map.</summary>
    void StartRoleFollowingMode();

    void StopRoleFollowingMode();

    /// <summary>The position of the map's root that shows the role.</summary>
    Vector3 GetRoleLookAtTargetPos();

    void FollowRoleOnce();

    /// <summary>Shows a point of the map's layers where the role is usually shown.</summary>
    void LoopAtPositionOnce(Vector3 localPosition, bool animate, bool killLast);

    /// <summary><see cref="FollowRoleOnce"/> at the end of this frame.</summary>
    void WaitFollowRoleOnce();

    bool IsCameraFollowing();

    /// <summary>A tour that moves to each cell and stays there.</summary>
    /// <param name="restoreOnComplete">Whether it comes back to the role.</param>
    void PlayCameraAnimation_PosListTurns(
        List<CellPos> evtTargetPosList, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete);

    void PlayCameraAnimation_LookAt(CellPos evtTargetPos, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete);

    /// <param name="targetPos">A position of the map's root.</param>
    void PlayCameraAnimation_LookAtPosition(
        Vector3 targetPos, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete);

    /// <summary>The position of the map's root.</summary>
    Vector3 CurrentLookAtPosition { get; }
}
