/*
 * Lets GetCity ask a local HTTP server for the place, first with a good answer and then with a
 * failure, and checks what stays published under getcity. The address and key are put into the
 * settings before the component is made, because it sends its first request by itself.
 */
using glib;
using Velquin.Testing;

namespace Client.Tests;

/// <summary>The geolocation client against a local server.</summary>
public sealed class GeolocationTests : HostTest
{
    /// <summary>
    /// The city code may come as a number or as a string, and both must give 131. The failure is
    /// either an error status in the body of a 200 answer or an HTTP 503.
    /// </summary>
    [Theory]
    [InlineData("131", """{"status":240,"message":"the key is disabled"}""", 200)]
    [InlineData("\"131\"", """{"content":{}}""", 503)]
    public void The_place_is_published_and_outlasts_a_failure(string cityCode, string failure, int status)
    {
        using var server = new TestHttpServer();
        (ServiceSettings.Current.LocationUrl, KeySettings.Current.LocationKey) = (server.Url(), Secret);
        server.Serve("/location/ip", $$"""{"content":{"address_detail":{"province":"浙江","city":"杭州","city_code":{{cityCode}} } } }""");

        var asker = Make<GetCity>();
        StepUntil(() => asker.city != "");
        server.Serve("/location/ip", failure, status);
        var again = asker.RunRoutine(asker.Request())!;
        StepUntil(() => again.IsDone);

        var place = G.S.DataSystem.Get<Address_Detail>("getcity")!;
        Assert.Equal(("浙江", "杭州", "杭州", 131, ""), (asker.province, asker.city, place.city, place.city_code, place.street));
        Assert.Equal([$"/location/ip?ak={Secret}&coor=bd09ll"], server.Requests.Select(request => request.Target).Distinct());
        AssertNeverLogged(Secret);
    }
}
