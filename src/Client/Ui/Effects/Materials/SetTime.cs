using System.Collections;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;

/// <summary>Tells the sky that the mesh drawer beside it shows how much of the day has gone.</summary>
public sealed class SetTime : Component
{
    private const int HoursPerDay = 24;

    /// <summary>Where <see cref="Start_Debug"/> stands.</summary>
    public int hour;

    public override void FirstFrame() => Show(GameClock.LocalNow.Hour + 1);

    /// <summary>Runs through the day for ever, an hour a second.</summary>
    public IEnumerator Start_Debug()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            Show(hour % HoursPerDay);
            hour++;
        }
    }

    private void Show(int hours) => this.Get<MeshDrawer>()?.Material.SetFloat("_Percent", (float)hours / HoursPerDay);
}
