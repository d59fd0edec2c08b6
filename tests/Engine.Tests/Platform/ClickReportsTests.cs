using Engine.Platform;

namespace Engine.Tests;

public sealed class ClickReportsTests
{
    /// <summary>
    /// Each report comes from the mouse or its pointer, and tells a press (+) or a release (-) at a time; with an exclamation mark the
    /// window has no focus by then.
    /// </summary>
    [Theory]
    [InlineData("mouse+1 pointer+1 mouse-2 pointer-2")]
    [InlineData("mouse+1 mouse-2 pointer+1 pointer-2")]
    [InlineData("!mouse+1 !pointer+1 mouse-2 pointer-2")]
    [InlineData("!mouse+1 !mouse-2 !pointer+1 pointer-2")]
    [InlineData("!mouse+1 mouse-2 pointer+1 pointer-2")]
    [InlineData("mouse+1 pointer+1 !mouse-2 !pointer-2")]
    public void A_click_counts_once_whoever_has_the_focus(string reports)
    {
        ClickReports clicks = default;
        (int count, bool isDown) = (0, false);
        foreach (string report in reports.Split(' '))
        {
            (bool hasFocus, bool isFromMouse, bool isPress) = (report[0] != '!', report.Contains("mouse"), report.Contains('+'));
            bool isRepeated = clicks.IsRepeated(isFromMouse, isPress, (nuint)(report[^1] - '0'), hasFocus);

            // What SDL makes of those that it sees.
            if (isRepeated || (isFromMouse && !hasFocus) || isPress == isDown)
                continue;

            isDown = isPress;
            count += isPress ? 1 : 0;
        }

        Assert.Equal((1, false), (count, isDown));
    }
}
