/*
 * Runs configuration text through the parsers and compares the entries they yield. A test places
 * content with Ship, then Fetch starts the wrapper's routine, steps it to its end and returns the
 * parser it left behind, or null. Other tests hand text straight to a parser, without a fetch.
 * EntriesOf flattens a parser into one string, so that a whole file is checked by a single
 * comparison.
 */
using Engine.Routines;
using glib;
using Pbdef;
using Protocol;

namespace Client.Tests;

public sealed class ConfigParserTests : ClientTest
{
    [Theory]
    [InlineData("json", """[{"a":1.5,"b":true},3,{"a":"x"}]""", "a=1.5 b=True|a=x")]
    [InlineData("json", "\uFEFF{\"x\":{\"a\":1},\"y\":{\"b\":null}}", "a=1|b=")]
    [InlineData("properties", "k = a:1;plain;url:http://h\r\nno pair\nm=b:2", "a=1 url=http://h|b=2")]
    [InlineData("xml", """<r><!-- c --><e b="&lt;" a="1"/>text<e/></r>""", "b=< a=1|")]
    public void A_file_is_fetched_and_gives_its_entries(string format, string content, string entries)
    {
        // German numbers have a decimal comma, so a conversion that followed the culture would
        // turn the expected a=1.5 into a=1,5.
        using var abroad = new Abroad("de-DE");
        Ship("conf", content);

        Assert.Equal(entries, EntriesOf(Fetch("StreamingAssets://conf", format)!));
    }

    [Fact]
    public void A_message_gives_the_elements_of_its_list()
    {
        string text = Convert.ToBase64String(new CONST_CONF_ARR { Arr = { new CONST_CONF { Id = 1, StrId = "a" } } }.ToByteArray());

        Assert.StartsWith("Id=1 StrId=a ", EntriesOf(Parsed(typeof(SCRIPTED_CONF_ARR))));

        // The same bytes give nothing under this root: the list is sought under the name ary,
        // which SCRIPTED_CONF_ARR has and CONST_CONF_ARR lacks.
        Assert.Equal("", EntriesOf(Parsed(typeof(CONST_CONF_ARR))));
        ExpectError("root message must have a 'ary' field");

        IConfigSystemConfParser Parsed(Type root) => new ConfigSystemConfParser_Protobuf(root).ParseConf(text, null);
    }

    /// <summary>
    /// The XML row is refused for its document type, whose entity must not be expanded into the
    /// attribute.
    /// </summary>
    [Theory]
    [InlineData("json", "[{")]
    [InlineData("xml", """<!DOCTYPE r [<!ENTITY e "expanded">]><r><e a="&e;"/></r>""")]
    [InlineData("pbbytes", "not Base64")]
    public void A_bad_file_is_reported_and_gives_nothing(string format, string content)
    {
        // Collecting the verdicts proves that the callback ran exactly once, and with false.
        List<bool> reports = [];

        IConfigSystemConfParser parser = ConfigSystemConfParserFactory.GetParser(format, typeof(SCRIPTED_CONF_ARR))!;
        parser.ParseConf(content, (ok, _, _) => reports.Add(ok));

        ExpectError();
        Assert.Equal([false], reports);
        Assert.Equal("", EntriesOf(parser));
    }

    /// <summary>
    /// The first two rows obtain no bytes. The last two fetch the shipped [] but find no parser;
    /// pbbytes is accepted in the test above, where a root type is given, which Fetch does not
    /// pass.
    /// </summary>
    [Theory]
    [InlineData("PersistentData://missing", "json", "resourceRawBytes = null")]
    [InlineData("ftp://unknown", "json", "resourceRawBytes = null")]
    [InlineData("StreamingAssets://conf", "auto", "extension not support:auto")]
    [InlineData("StreamingAssets://conf", "pbbytes", "extension not support:pbbytes")]
    public void What_cannot_be_fetched_or_parsed_is_logged(string url, string format, string error)
    {
        Ship("conf", "[]");

        Assert.Null(Fetch(url, format));
        ExpectError(error);
    }

    private static IConfigSystemConfParser? Fetch(string url, string format)
    {
        var wrapper = new ConfigWapper();
        var request = new ConfigWapperExecuteContext { url = url, parserType = format };
        RoutineHandle run = RoutineProxy.Start(wrapper.ExecuteInRoutine(request))!;
        StepUntil(() => run.IsDone);
        return wrapper.configParser;
    }

    /// <summary>
    /// No entries and a single entry without fields both come out as an empty string.
    /// </summary>
    private static string EntriesOf(IConfigSystemConfParser parser)
    {
        List<string> entries = [];
        parser.InflateConf(
            parser.GetValueRetriever(),
            item => entries.Add(string.Join(' ', item.DicKeyValuePair.Select(field => $"{field.Key}={field.Value}"))));
        return string.Join('|', entries);
    }
}
