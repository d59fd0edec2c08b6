namespace glib;

/// <summary>What a plugin list says about one plugin.</summary>
public sealed class GPluginNode
{
    public string Id { get; set; } = "";

    public string Name { get; set; } = "";

    public string Version { get; set; } = "";

    public RuntimeDef Runtime { get; } = new();

    public List<ServiceDef> ServiceList { get; } = [];

    public List<DependDef> DependList { get; } = [];

    public List<PostActionDef> PostActionList { get; } = [];

    public List<ResourceDef> ResourceList { get; } = [];

    public void AddService(string name, string script) => ServiceList.Add(new ServiceDef { Name = name, Script = script });

    public void AddDepend(string name) => DependList.Add(new DependDef { Name = name });

    public void AddPostAction(string name) => PostActionList.Add(new PostActionDef { Name = name });

    public void AddResource(string id, string type) => ResourceList.Add(new ResourceDef { Id = id, Type = type });

    /// <summary>The plugin's code.</summary>
    public sealed class RuntimeDef
    {
        /// <summary>"MODULE:CLASS": the module's runtime name and the class that is started. Anything less means no code.</summary>
        public string? RtFile { get; set; }

        /// <summary>It does not decide which class is started.</summary>
        [ForScripts]
        public string? RootClass { get; set; }
    }

    /// <summary>An entry that the plugin system does not act on.</summary>
    [ForScripts]
    public sealed class ServiceDef
    {
        public string? Name { get; set; }

        public string? Script { get; set; }
    }

    /// <summary>"Plugin:ID", "Conf:TABLE" or "Warmup:CLASS|CLASS".</summary>
    public sealed class DependDef
    {
        public string? Name { get; set; }
    }

    /// <summary>"PreloadPlugin:ID;ID".</summary>
    public sealed class PostActionDef
    {
        public string? Name { get; set; }
    }

    /// <summary>An entry that the plugin system does not act on.</summary>
    [ForScripts]
    public sealed class ResourceDef
    {
        public string? Id { get; set; }

        public string? Type { get; set; }
    }
}
