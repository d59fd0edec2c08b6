/*
 * Builds a content folder into memory in stages that share one Contents. Pack reads art and texts,
 * runs the marked methods for tables, then those for assets and templates, then finds the
 * templates, builds the scenes and runs the checks; Write turns the result into bytes. ThrowIfAny
 * closes each stage, so the mistakes of one stage come out together and no later stage builds on
 * them. A marked method reaches its stage through ForEach, which binds it to the delegate type
 * that goes with its mark.
 */
using System.Reflection;
using Engine.Assets;
using Engine.Scene;
using Protocol;
using Velquin.ContentPacker.Authoring;

namespace Velquin.ContentPacker;

/// <summary>Makes bundles, scenes and data files of a content folder: first art and texts, then what its marked methods add.</summary>
/// <param name="platform">The platform's folder, which is also the name of the manifest's bundle.</param>
public sealed class Packer(string sourceFolder, string cacheFolder, string platform)
{
    /// <summary>
    /// Instance methods are searched too, so that a marked one reaches Bind and is refused with a
    /// message instead of being skipped in silence. DeclaredOnly keeps a base class's method from
    /// turning up again under each derived class.
    /// </summary>
    private const BindingFlags Declared =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>How many sheets and sounds the last run had to make anew.</summary>
    public int MadeCount { get; private set; }

    /// <param name="sources">The classes in which marked methods are looked for.</param>
    /// <exception cref="ContentException">There are mistakes.</exception>
    public PackedContent Pack(IEnumerable<Type> sources)
    {
        // Ordinal order makes the sequence of types independent of the caller and the culture. The
        // list is made once because ForEach walks it for each kind of mark.
        var methods = sources.OrderBy(type => type.FullName, StringComparer.Ordinal)
            .SelectMany(type => type.GetMethods(Declared)).ToList();
        var contents = new Contents(new Cache(cacheFolder));
        // Must be set before any marked method runs: most of them are called without arguments, so
        // nothing hands them the contents.
        Catalog.Current = contents;
        using var authoring = SceneObject.Authoring();

        ArtFolder.AddTo(contents, Path.Combine(Path.GetFullPath(sourceFolder), "Art"));
        contents.Texts.Read(Path.Combine(Path.GetFullPath(sourceFolder), "Texts"), contents.Mistakes);
        ForEach<TableAttribute, Func<IEnumerable<IMessage>>>((mark, rows) => contents.Tables.Add(rows(), mark.Key));
        contents.Mistakes.ThrowIfAny();

        ForEach<AssetsAttribute, Action>((_, add) => add());
        ForEach<TemplateAttribute, Action<RectTransform>>((mark, build) => contents.AddTemplate(mark.Path, build, mark.Line));
        contents.Mistakes.ThrowIfAny();

        // Count is read anew on each turn, so a template appended while another is being found
        // gets its turn as well; a foreach over a list would throw. The checks below are walked
        // the same way.
        for (int i = 0; i < contents.Templates.Count; i++)
            contents.Mistakes.Run(new(sourceFolder), () => contents.Find(contents.Templates[i]));
        ForEach<SceneAttribute, Func<IEnumerable<SceneObject>>>((mark, roots) => contents.BuiltIn.AddScene(mark.Name, [.. roots()]));
        for (int i = 0; i < contents.Checks.Count; i++)
            contents.Mistakes.Run(contents.Checks[i].Line, contents.Checks[i].Check);
        contents.Mistakes.ThrowIfAny();

        var packed = new SourceLine(sourceFolder).Run(() => Write(contents));
        MadeCount = contents.Cache.MadeCount;
        // Reached only when everything succeeded: a run that stopped early has not asked for all
        // it needs, and would drop entries that are still good.
        contents.Cache.ForgetUnused();
        return packed;

        void ForEach<TMark, TMethod>(Action<TMark, TMethod> use) where TMark : SourceAttribute where TMethod : Delegate
        {
            foreach (var method in methods)
            {
                // Bind runs inside the guarded work, so a wrong signature is a mistake at the
                // mark's own line and the other methods still get their turn.
                if (method.GetCustomAttribute<TMark>() is { } mark)
                    contents.Mistakes.Run(mark.Line, () => use(mark, Bind<TMethod>(method)));
            }
        }
    }

    private static T Bind<T>(MethodInfo method) where T : Delegate
    {
        // A method may return a more derived type than the delegate does, such as
        // List<SceneObject> for a scene. A failed bind gives null, and the message below spells
        // out the form, for a template "take (RectTransform) and return System.Void".
        if (Delegate.CreateDelegate(typeof(T), method, throwOnBindFailure: false) is T bound)
            return bound;

        MethodInfo form = typeof(T).GetMethod(nameof(Action.Invoke))!;
        string parameters = string.Join(", ", form.GetParameters().Select(parameter => parameter.ParameterType.Name));
        throw new ContentException($"{method.Name} must be static, take ({parameters}) and return {form.ReturnType}");
    }

    private PackedContent Write(Contents contents)
    {
        // Goes first because it makes bundles self-contained, and the dependencies are read after
        // that.
        var bundles = WriteBundles(contents);
        var dependencies = contents.Bundles.ToDictionary(bundle => bundle.Name, bundle => bundle.Dependencies);
        var manifest = new BundleWriter(platform);
        manifest.Add(BundleManifest.AssetName, new BundleManifest(dependencies));
        // Add throws if a content bundle already bears the platform's name.
        bundles.Add(platform, manifest.ToBytes());
        var looseFiles = LooseFiles(Path.Combine(sourceFolder, "Files"));
        (string, byte[])[] data = [.. contents.Tables.ToFiles(), .. contents.Texts.ToFiles(), .. contents.Files, .. looseFiles];
        return new PackedContent(bundles, contents.BuiltIn.ToFiles(), contents.Templates, data, contents.HostFiles);
    }

    private static Dictionary<string, byte[]> WriteBundles(Contents contents)
    {
        try
        {
            // All of these must be done before the first ToBytes below. BuiltIn takes part here,
            // though its files are written by ToFiles.
            foreach (var bundle in contents.SelfContained.Append(contents.BuiltIn))
                bundle.MakeSelfContained([.. contents.Bundles]);
            return contents.Bundles.ToDictionary(bundle => bundle.Name, bundle => bundle.ToBytes());
        }
        catch (UnsavedAssetException fault) when (contents.TemplateLines.TryGetValue(fault.Address, out SourceLine line))
        {
            // A fault at a template's address is reported at the line that declared the template;
            // any other passes through to Pack.
            throw new ContentException(fault.Message, line.File, line.Line);
        }
    }

    /// <summary>
    /// A missing folder counts as empty. Paths get forward slashes on every system, so "ui\a.txt"
    /// becomes "ui/a.txt".
    /// </summary>
    private static IEnumerable<(string Path, byte[] Content)> LooseFiles(string folder) =>
        (Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [])
        .Select(file => (Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file)));
}
