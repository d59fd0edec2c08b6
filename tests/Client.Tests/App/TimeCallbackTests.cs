/*
 * Checks the order in which timed callbacks fire, one to a frame, and what removes them.
 */
namespace Client.Tests;

public sealed class TimeCallbackTests : ClientTest
{
    [Fact]
    public void Due_callbacks_fire_one_a_frame_and_a_failing_one_only_once()
    {
        List<string> fired = [];
        Action moved = () => fired.Add("moved");
        GameTimeCallback timer = GameTimeCallback.AddEvent(new(), moved, 0.1f);
        timer.AddEvent(() => throw new InvalidOperationException("broken"), 0.3f);
        timer.AddEvent(() => fired.Add("first"), 0.2f);
        timer.AddEvent(() => fired.Add("never"), 0);
        // Adding the same action again replaces its 0.1 with 0.4. All are due after 0.5 seconds,
        // so the order is first (0.2), broken (0.3), moved (0.4).
        timer.AddEvent(moved, 0.4f);

        Step(1, 0.5);
        Assert.Equal(["first"], fired);
        Step(2);
        timer.AddEvent(() => fired.Add("cleared"), 1);
        timer.IsEnabled = false;
        timer.IsEnabled = true;
        Pass(2);

        Assert.Equal(["first", "moved"], fired);
        ExpectError("broken");
    }
}
