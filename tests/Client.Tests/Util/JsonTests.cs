/*
 * Reading JSON through JsonUtils is forgiving, and these tests fix how: which conversions work,
 * what a missing or unfit value gives and what is logged. Each test parses a short text and reads
 * it back through the typed getters; the last checks the printer.
 */
using System.Text.Json.Nodes;
using JSONPP;

namespace Client.Tests;

public sealed class JsonTests : ClientTest
{
    /// <summary>
    /// A null counts as present: it gives "" and 0, not the defaults "?" and 9. "1.5" is no int,
    /// which gives 0 and an error, while the long is cut to 1. The last number is 2^53 + 1: too
    /// large for an int, exact as a long and rounded to the even neighbour as a double.
    /// </summary>
    [Theory]
    [InlineData("\" 12\"", " 12", 12, 12, 12, null)]
    [InlineData("3.0", "3", 3, 3, 3, null)]
    [InlineData("null", "", 0, 0, 0, null)]
    [InlineData("\"1.5\"", "1.5", 0, 1, 1.5, "Parse int fail.:1.5")]
    [InlineData("\"1.9E3\"", "1.9E3", 0, 1900, 1900, "Parse int fail.:1.9E3")]
    [InlineData("9007199254740993", "9007199254740993", 0, 9_007_199_254_740_993, 9_007_199_254_740_992, "Parse int fail.")]
    public void Values_are_read_alike_in_every_culture(string value, string text, int small, long large, double real, string? error)
    {
        // German writes a comma for the decimal point, so a reader that followed the culture would
        // misread "1.5".
        using var abroad = new Abroad("de-DE");
        JsonNode? json = JsonUtils.Parse($$"""{"k":{{value}}}""");

        Assert.Equal(
            (text, small, large, real),
            (JsonUtils.GetString(json, "k", "?"), JsonUtils.GetInt(json, "k", 9),
                JsonUtils.GetLong(json, "k"), JsonUtils.GetDouble(json, "k")));
        if (error != null)
            ExpectError(error);
    }

    /// <summary>
    /// The text "TRUE" is true in any case of letters, but the number 1 is not. Asking a list for a
    /// key gives the default like a missing key does.
    /// </summary>
    [Fact]
    public void What_is_missing_or_of_another_kind_gives_the_default()
    {
        JsonNode? json = JsonUtils.Parse("""{"text":"TRUE","one":1,"list":["one"]}""");

        Assert.Equal((true, false), (JsonUtils.GetBool(json, "text"), JsonUtils.GetBool(json, "one")));
        Assert.Equal((7, 7), (JsonUtils.GetInt(json, "absent", 7), JsonUtils.GetInt(JsonUtils.GetJson(json, "list"), "one", 7)));
        Assert.Empty(JsonUtils.GetArray(json, "one"));
        ExpectWarning("This json is not a array.");
    }

    /// <summary>
    /// The second case holds a low half, a high half without a partner and then a full pair, so two
    /// marks and one emoji remain. In the third the backslash itself is escaped and nothing is
    /// replaced.
    /// </summary>
    [Theory]
    [InlineData(@"hi\ud83d", "hi\uFFFD")]
    [InlineData(@"\udE00\ud83d\ud83d\ude00", "\uFFFD\uFFFD😀")]
    [InlineData(@"\\ud83d", @"\ud83d")]
    public void Half_a_surrogate_pair_is_replaced_in_keys_and_values(string written, string read) =>
        Assert.Equal(read, JsonUtils.GetString(JsonUtils.Parse($$"""{"{{written}}":"{{written}}"}"""), read));

    [Fact]
    public void In_a_table_the_last_of_a_repeated_key_counts() =>
        Assert.Equal("""[{"a":"2"},{"b":null}]""", JsonUtils.ParseWithRepeatedKeys("""[{"a":"1","a":"2"},{"b":null}]""")!.ToJsonString());

    /// <summary>
    /// The text holds a brace, a comma and a colon, an escaped quote that does not end it and,
    /// before the closing quote, an escaped backslash.
    /// </summary>
    [Fact]
    public void The_printer_indents_structure_and_leaves_texts_alone() => Assert.Equal(
        """
        {
            "a": "{\",:\\",
            "b": [
                1,
                2
            ]
        }
        """,
        JsonPrettyPrinter.FormatJson("""{"a":"{\",:\\","b":[1,2]}"""));
}
