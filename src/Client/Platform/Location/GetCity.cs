/*
 * Sends one request on the component's first frame and turns the JSON answer into a place. Request
 * leads the whole way: it sends, checks for errors, parses, and lets content fill a ResponseBody
 * through address_detail and point. The place then goes into the two public fields and, as a
 * whole, into the data system.
 */
using System.Collections;
using System.Text.Json.Nodes;
using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using glib;

/// <summary>Asks a geolocation service where the device is, and publishes the <see cref="Address_Detail"/> under "getcity".</summary>
[BuiltInOnly]
public sealed class GetCity : Component
{
    /// <summary>Carries the access key, so it is neither logged nor saved with a template.</summary>
    [NotAuthored]
    public string url = $"{ServiceSettings.Current.LocationUrl}/location/ip?ak={KeySettings.Current.LocationKey}&coor=bd09ll";

    /// <summary>
    /// Both stay empty until the first usable answer.
    /// </summary>
    public string province = "";
    public string city = "";

    public override void FirstFrame() => RunRoutine(Request());

    /// <summary>After any failure, the service's own error answer included, what was known stays.</summary>
    public IEnumerator Request()
    {
        using HttpRequest request = HttpRequest.Get(url);
        request.TimeoutSeconds = Config.DefaultTimeout;
        yield return request.Send();
        if (!string.IsNullOrEmpty(request.Error))
            yield break;

        Debug.Log(request.Text);
        JsonNode? answer = JsonUtils.Parse(request.Text);
        // An answer without an object under "content" counts as a failure, and the routine ends
        // before any field has changed.
        if (JsonUtils.GetJson(answer, "content") is not JsonObject)
            yield break;

        var body = new ResponseBody();
        content(body, answer);
        // Neither part is null, because address_detail has just created both.
        Address_Detail place = body.content!.address_detail!;
        province = place.province;
        city = place.city;
        G.S.DataSystem.Set(UserDataKey.getcity, place);
    }

    /// <summary>
    /// Expects the whole answer, not its "content" part, which it looks up itself. The address must
    /// come before the point: address_detail replaces resp.content, and a point set earlier would
    /// be lost.
    /// </summary>
    public void content(ResponseBody resp, JsonNode? confJson)
    {
        JsonNode? found = JsonUtils.GetJson(confJson, "content");
        address_detail(resp, JsonUtils.GetJson(found, "address_detail"));
        point(resp, JsonUtils.GetJson(found, "point"));
    }

    public void address_detail(ResponseBody resp, JsonNode? contentAddress) => resp.content = new Content
    {
        address_detail = new Address_Detail
        {
            city = TextOf(contentAddress, "city"),
            city_code = JsonUtils.GetInt(contentAddress, "city_code"),
            district = TextOf(contentAddress, "district"),
            province = TextOf(contentAddress, "province"),
            street = TextOf(contentAddress, "street"),
            street_number = TextOf(contentAddress, "street_number"),
        },
    };

    /// <summary>
    /// Adds to the Content that is there, and creates one only when called without it.
    /// </summary>
    public void point(ResponseBody resp, JsonNode? pointjson) =>
        (resp.content ??= new Content()).point = new Point { x = TextOf(pointjson, "x"), y = TextOf(pointjson, "y") };

    /// <summary>
    /// Turns a missing text into an empty one, because the fields it fills must not be null.
    /// </summary>
    private static string TextOf(JsonNode? json, string key) => JsonUtils.GetString(json, key) ?? "";
}
