/*
 * Tests both ways in which DeviceQuality rates a machine: from its hardware on the first start,
 * and from the frame rate measured by RecordFPS. The results are read from level and from the
 * stored preference QualityLevel. The hardware figures are static values of Device, so Dispose
 * puts the machine's own back after each test.
 */
using Engine.Platform;
using Engine.Time;
using static DeviceQuality;

namespace Client.Tests;

/// <summary>The rating by hardware and by measurement.</summary>
public sealed class DeviceQualityTests : ClientTest
{
    private readonly (int, int, int) _machine = (Device.Processors, Device.Memory, Device.GraphicsMemory);

    public override void Dispose()
    {
        (Device.Processors, Device.Memory, Device.GraphicsMemory) = _machine;
        base.Dispose();
    }

    /// <summary>
    /// The rows sit close to the limits: 799 of memory is Low and 1599 Medium. Graphics memory is
    /// judged against the resolution, so 401 is High at 1280 x 720 while 500 is just Medium at 1920
    /// x 1080.
    /// </summary>
    [Theory]
    [InlineData(3, 8000, 4000, 1280, 720, Level.Low)]
    [InlineData(4, 799, 4000, 1280, 720, Level.Low)]
    [InlineData(4, 1599, 4000, 1280, 720, Level.Medium)]
    [InlineData(4, 3000, 1024, 1920, 1080, Level.High)]
    [InlineData(4, 3000, 500, 1920, 1080, Level.Medium)]
    [InlineData(4, 3000, 400, 1280, 720, Level.Medium)]
    [InlineData(4, 3000, 401, 1280, 720, Level.High)]
    public void The_first_start_rates_the_hardware(int processors, int memory, int graphicsMemory, int width, int height, Level rating)
    {
        (Device.Processors, Device.Memory, Device.GraphicsMemory) = (processors, memory, graphicsMemory);
        Screen.SetSize(width, height);

        SetAntiAliasing();

        Assert.Equal((rating, (int)rating), (level, Preferences.Get("QualityLevel", 0)));
        Assert.Equal(rating == Level.Low ? 0 : 2, Screen.AntiAliasing);
    }

    [Fact]
    public void Three_slow_starts_lower_the_stored_rating_even_when_game_time_stood_still_in_them()
    {
        Preferences.Set("QualityLevel", (int)Level.High);
        Assert.Equal(Level.High, level);

        Assert.Equal([Level.High, Level.High, Level.Low], [Measure(), Measure(), Measure()]);
        // The lowered rating is stored by the third measurement, while level keeps the value
        // already read in this run.
        Assert.Equal(Level.High, level);

        Level Measure()
        {
            var measurement = RoutineProxy.Start(RecordFPS())!;
            Pass(20, longestFrame: 0.1);
            // One frame without game time is mixed in, and the average must stay at 10 or 11, as
            // frames of 0.1 seconds give.
            GameClock.Scale = 0;
            Step();
            GameClock.Scale = 1;
            StepUntil(() => measurement.IsDone, seconds: 0.1);
            Assert.Matches("AverageFrame: 1[01]$", Logged[^1].Text);
            return (Level)Preferences.Get("QualityLevel", 0);
        }
    }
}
