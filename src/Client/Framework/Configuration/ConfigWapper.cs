using System.Collections;

namespace glib;

/// <summary>Fetches a configuration file and parses it.</summary>
[ForScripts]
public sealed class ConfigWapper : IExecutable, IRoutineExecutable
{
    /// <summary>The parser with the entries of the last file that was fetched.</summary>
    public IConfigSystemConfParser? configParser;

    private readonly GeneralUtilsWapper _utils = new();

    /// <summary>Does nothing: fetching takes frames.</summary>
    public void Execute(object? context)
    {
    }

    /// <param name="context">A <see cref="ConfigWapperExecuteContext"/>.</param>
    public IEnumerator ExecuteInRoutine(object? context)
    {
        if (context is not ConfigWapperExecuteContext request)
        {
            _utils.log.Error(nameof(ExecuteInRoutine), " need ConfigWapperExecuteContext");
            yield break;
        }

        byte[]? content = null;
        IFileRetriever? retriever = FileRetrieverFactory.GetRetriever(request.url, request.retrieverType, out string path);
        using (retriever)
            yield return retriever?.RetriveResourceByPath(path, true, (_, _, bytes) => content = bytes);

        if (content == null)
            _utils.log.Error("RetrieveAndParse:resourceRawBytes = null");
        else if (ConfigSystemConfParserFactory.GetParser(request.parserType) is { } parser)
            configParser = parser.ParseConf(content, null);
        else
            _utils.log.Error("RetrieveAndParse:extension not support:" + request.parserType);
    }
}
