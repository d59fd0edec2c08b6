/*
 * Writes down what battles leave behind, to be compared by hand, as nothing is asserted. The
 * rounds share one process, so the three lines stand for 2, 6 and 14 battles in total. After the
 * first and last round another program is run with this process's id, and the test waits for it
 * before it plays on.
 */
using Engine.Graphics;
using Engine.Platform;

namespace World.Tests;

public sealed class BattleLeakTests : BattleTest
{
    [Fact(Explicit = true)]
    public void Probe()
    {
        Window.Open("Test", 1280, 720, offscreen: true);
        ReachLobby();
        Picture.PaintsOnDemand = true;
        BattleDataSystemUtils.SetMainLobbyDataSystem(nameof(BattleLeakTests), isFreeze: true);
        Serve(Records.Any(70, Uid));
        foreach (int n in (int[])[2, 4, 8])
        {
            var w = System.Diagnostics.Stopwatch.StartNew();
            Holdings h = After(n);
            // The folder must exist already; passing true collects garbage before the heap is
            // measured.
            File.AppendAllText("/tmp/speed/hold.txt", $"{n} {h} {GC.GetTotalMemory(true)} {w.Elapsed}\n");
            if (n != 4) System.Diagnostics.Process.Start("dotnet", $"/tmp/speed/read/bin/Release/net10.0/read.dll heap {Environment.ProcessId} /tmp/speed/heap{n}.txt").WaitForExit();
        }
    }

    private Holdings After(int battles)
    {
        for (int battle = 0; battle < battles; battle++)
        {
            March();
            if (battle % 4 > 1)
            {
                Pass(battle / 12.0, Frame);
                Click("Skip");
            }
            WatchToTheEnd();
            GoOn();
        }
        Pass(3, Frame);
        GameAssets.UnloadUnusedAssets();
        Step(3, Frame);
        ForgetLog();
        return Holdings.Count();
    }
}
