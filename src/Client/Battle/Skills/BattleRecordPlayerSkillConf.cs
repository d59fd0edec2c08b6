using Pbdef;
using Protocol;

/// <summary>What a skill package says: how long the skill lasts, its timed actions and its effect templates.</summary>
public sealed class BattleRecordPlayerSkillConf
{
    public string? Name { get; set; }

    /// <summary>In frames; 0 for a package that has nothing to show.</summary>
    public int Length { get; set; }

    /// <summary>The number of settlements in the file that was read last.</summary>
    public int HpDamageTotalCount { get; private set; }

    public Dictionary<string, ResourceDef> ResourceDic { get; } = [];

    /// <summary>By rising index.</summary>
    public List<TimelineActionDef> TimelineActionDefList { get; private set; } = [];

    /// <summary>Adds the package file to what the model holds.</summary>
    /// <exception cref="WireFormatException">The file is damaged; nothing of it was taken.</exception>
    public void ParseFromPb(byte[]? pbBytes)
    {
        if (pbBytes is null)
            return;

        HpDamageTotalCount = 0;
        ClientSkillConf stored = ClientSkillConf.Parser.ParseFrom(pbBytes);
        HpDamageTotalCount = Add(stored).Count(action => action.Type == BattleRecordPlayerTimelineActionId.HpSettlement);
    }

    /// <summary>The same from JSON, which knows no sounds. Settlements are not counted.</summary>
    public void ParseConf(string confFileContent)
    {
        if (JsonUtils.Parse(confFileContent) is not { } json)
            return;

        foreach (TimelineActionDef action in Add(SkillPackageJson.Read(json)).Where(action => action.ActiveResources is []))
            action.ActiveResources = null;
    }

    public ResourceDef? GetResourceDef(string? name) => name is null ? null : ResourceDic.GetValueOrDefault(name);

    public TimelineActionDef? GetTimelineActionDef(int index) => TimelineActionDefList.ElementAtOrDefault(index);

    public void Dispose()
    {
        foreach (ResourceDef resource in ResourceDic.Values)
            resource.Dispose();
        ResourceDic.Clear();
        Name = null;
        TimelineActionDefList.ForEach(action => action.Clean());
        TimelineActionDefList.Clear();
    }

    /// <summary>Answers the actions that are new.</summary>
    private List<TimelineActionDef> Add(ClientSkillConf stored)
    {
        Name = stored.Name;
        Length = (int)stored.Length;
        foreach (ClientSkillConfResource resource in stored.Resources)
            ResourceDic[resource.Name] = new ResourceDef { Name = resource.Name, Type = resource.Type, Path = resource.Path };
        if (stored.TimeLine is null)
            return [];

        List<TimelineActionDef> added = [];
        foreach (ClientSkillConfTimelineAction action in stored.TimeLine.Actions)
        {
            added.Add(new TimelineActionDef());
            added[^1].Read(action);
        }
        TimelineActionDefList = [.. TimelineActionDefList.Concat(added).OrderBy(action => action.Index)];
        return added;
    }

    /// <summary>An effect template, with its path below the folder of the package.</summary>
    public sealed class ResourceDef
    {
        public string? Name { get; set; }

        public string? Type { get; set; }

        public string? Path { get; set; }

        public BattleRecordPlayerSkillRes? SkillRes { get; set; }

        public void Dispose()
        {
            Name = null;
            Type = null;
            Path = null;
            SkillRes = null;
        }
    }
}
