/// <summary>Fetches a language's table of bundles, or one of the bundles.</summary>
public interface II18NResourceRetriever : IFileRetriever;
