/*
 * Measures the main thread of the running program from within its own frames. Attach hooks into
 * the frame loop, answers a question by a click and later starts Run as a coroutine. Run goes
 * through login page, standing, walking and two kinds of tap in a fixed order, then prints the
 * costs as one line of JSON and quits. Measure and MeasureTaps leave their results in shared
 * fields, so each result must be copied into the costs before the next measurement overwrites it.
 */
using System.Collections;
using System.Numerics;
using System.Text.Json;
using Engine;
using Engine.Input;
using Engine.Platform;
using Engine.Routines;
using Engine.Time;
using Pbdef;

namespace Velquin.Benchmarks;

/// <summary>
/// Rides in the real program: lets the login page rest, plays the <see cref="Serpentine"/> in its place, and prints JSON.
/// </summary>
internal sealed class DungeonProbe
{
    private const int UpdateQuestionFrame = 150, LoginRestsFrame = 280, Taps = 9;

    private static readonly Vector2 UpdateButton = new(772, 216);

    private DungeonMapController _map = null!;
    private double _microseconds, _bytes;

    /// <summary>
    /// Called in every frame; the comparisons for equality make each of the two actions happen
    /// once.
    /// </summary>
    public static void Attach() => GameLoop.Join(FramePhase.Present, () =>
    {
        if (GameClock.Frame == UpdateQuestionFrame)
            Click(UpdateButton);
        else if (GameClock.Frame == LoginRestsFrame)
            RoutineProxy.StartWithoutStop(new DungeonProbe().Run());
    });

    private static void Click(Vector2 point)
    {
        InputFeed.MouseDown(point);
        InputFeed.MouseUp(point);
    }

    private IEnumerator Run()
    {
        yield return Measure(frames: 300);
        var costs = new DungeonCosts { Login = _microseconds };

        // Hides the login panel, so that its cost does not count towards the map's.
        UIManagerNew.Instance.GetWinInstance(UIManager.GetCurrentShowPanel())!.Owner.Active = false;
        _map = Serpentine.Open();
        _map.RefreshMapDetailData(new UserDungeonItemDetailRsp());
        yield return Wait.Seconds(15);
        yield return Measure(frames: 300);
        costs = costs with { Standing = _microseconds, StandingBytes = _bytes };

        // Returns at once while the role walks on, so the frames measured next are those of the
        // march.
        _map.NavigateRoleToCell(Serpentine.End, null);
        yield return Measure(frames: 600);
        costs = costs with { Walking = _microseconds };

        // Both targets are freed of fog before the taps; the walk before this was measured with
        // the fog in place.
        _map.EventExecContext.WarFogManager.ClearCellListWarFog([Serpentine.End, Serpentine.Island]);
        yield return MeasureTaps(Serpentine.End, walks: true);
        costs = costs with { LongestTap = _microseconds };
        yield return MeasureTaps(Serpentine.Island, walks: false);

        Console.WriteLine(JsonSerializer.Serialize(costs with { UnreachableTap = _microseconds }));
        App.Quit();
    }

    /// <summary>
    /// The first yield moves the start to a frame boundary. Both readings then come at the same
    /// point of a frame, and the difference covers exactly the given number of whole frames.
    /// </summary>
    private IEnumerator Measure(int frames)
    {
        yield return null;
        double start = ThreadClock.Microseconds;
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < frames; i++)
            yield return null;
        _bytes = (GC.GetAllocatedBytesForCurrentThread() - allocated) / (double)frames;
        _microseconds = (ThreadClock.Microseconds - start) / frames;
    }

    /// <summary>
    /// Leaves the median of nine taps. Each starts from the same cell with the role halted, and is
    /// checked afterwards, so that a tap that missed cannot pass as a cheap one.
    /// </summary>
    private IEnumerator MeasureTaps(CellPos target, bool walks)
    {
        DungeonTileActionExecContext context = _map.EventExecContext;
        List<double> taps = [];
        for (int i = 0; i < Taps; i++)
        {
            context.RoleController.StopRoleMarching();
            context.RoleController.MoveToDirectly(Serpentine.Start);
            // Clears the trace of the previous tap. The check below relies on the target's y not
            // being 0.
            _map.PushIntValue(DungeonMapCommonVariableNames.TARGET_TILE_COORD_Y, 0);
            _map.MapCamera.StopRoleFollowingMode();
            _map.MapCamera.LoopAtPositionOnce(context.RoleController.GetLocalPositionByCellPos(target), animate: true, killLast: true);
            // Gives the camera's animation time to finish, as the click is aimed by the target's
            // position on the screen.
            yield return Wait.Seconds(1);

            Click(Global.uiCamera!.WorldToScreen(_map.GetWorldPosByCellPos(target)).To2D());
            double dearest = 0;
            // The tap's work may fall in any of the next frames, so three are timed one by one and
            // the dearest stands for the tap.
            for (int frame = 0; frame < 3; frame++)
            {
                double start = ThreadClock.Microseconds;
                yield return null;
                dearest = Math.Max(dearest, ThreadClock.Microseconds - start);
            }
            taps.Add(dearest);

            bool wasTaken = _map.GetIntValue(DungeonMapCommonVariableNames.TARGET_TILE_COORD_Y) == target.y;
            // A reachable target must have set the role marching, and an unreachable one must not.
            bool isWalking = _map.GetIntValue(DungeonMapCommonVariableNames.ROLE_MARCHING) == 1;
            if (!wasTaken || isWalking != walks)
                throw new InvalidOperationException($"The tap on {target} did not do what is to be measured.");
        }
        _microseconds = Race.Median(taps);
    }
}
