/*
 * Checks that Trust.OfAnswerFrom accepts https and plain http to the loopback host, but not a file
 * URL or a host that merely carries the loopback address as prefix or user name.
 */
namespace Engine.Tests;

public sealed class TrustTests
{
    [Theory]
    [InlineData("https://updates.example/api", Origin.Publisher)]
    [InlineData("http://127.0.0.1:7183/api", Origin.Publisher)]
    [InlineData("http://updates.example/api", Origin.Unknown)]
    [InlineData("http://127.0.0.1.example/api", Origin.Unknown)]
    [InlineData("http://127.0.0.1@updates.example/api", Origin.Unknown)]
    [InlineData("file:///tmp/api", Origin.Unknown)]
    public void An_answer_is_the_publishers_when_nobody_on_the_way_can_have_changed_it(string url, Origin origin) =>
        Assert.Equal(origin, Trust.OfAnswerFrom(url));
}
