/// <inheritdoc cref="FileRetriever_ResourcesFolder"/>
public sealed class I18NResourceRetriever_ResourcesFolder : FileRetriever_ResourcesFolder, II18NResourceRetriever;
