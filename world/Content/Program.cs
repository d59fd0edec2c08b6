using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using Engine.Assets;
using Engine.Platform;
using Pbdef;
using Velquin.ContentPacker.Modules;
using Velquin.ContentPacker.Shipping;

namespace Velquin.Content;

/// <summary>Packs this folder into the local world, or draws one of its templates.</summary>
internal static partial class Program
{
    private const string Usage = "usage: world/Content/draw TEMPLATE FILE.png [WIDTHxHEIGHT [SECONDS [LANGUAGE]]]";

    /// <summary>What stays out of the package and comes with the first update. Nothing here may be needed before that has run.</summary>
    private static readonly string[] DownloadedFolders = ["Confs/", "PBDatas/"];

    /// <summary>The start screen's loader takes only enciphered bundles. The synchronous loader takes only plain ones.</summary>
    private static readonly string[] EncipheredBundles = [CompanyLogoControll.BackgroundBundle];

    // Bundles are the same everywhere, but the client looks for them in the folder of the platform that it says it runs on.
    private static string Platform => Utils.GetPlatform(SettingsFile.Value("platform", App.Kind));

    /// <summary>The file and the line with which some entries of the log begin.</summary>
    [GeneratedRegex(@"^([^:]+)\((\d+)\): ")]
    private static partial Regex LogPlace { get; }

    private static int Main(string[] arguments)
    {
        // The client reads its shaders as soon as a method that uses it is compiled, so that must be another one.
        GameConsole.EchoFrom = null;
        GameConsole.Written += Tell;
        return Run(arguments);
    }

    private static int Run(string[] arguments)
    {
        try
        {
            switch (arguments)
            {
                case ["pack", var sources, var world, var keyFile]:
                    Ship(Pack(sources, world), Modules(sources), world, keyFile);
                    break;
                case ["pack", var sources, var world, var keyFile, var system] when Enum.TryParse(system, out PlatformKind kind):
                    App.Kind = kind;
                    Ship(Pack(sources, world), Modules(sources), Path.Combine(world, system), keyFile);
                    break;
                case ["draw", var sources, var world, var template, var file, .. var more] when Framing(more) is var (size, seconds):
                    Array.ForEach([typeof(Utils).Assembly, .. Modules(sources)], AssetStore.RegisterTypes);
                    string language = more.ElementAtOrDefault(2) ?? SupportedLanguages.Chinese;
                    App.PackagePath = Path.Combine(world, "Package");
                    Preview.Draw(template, Path.GetFullPath(file), size, seconds, language);
                    break;
                default:
                    Console.Error.WriteLine(Usage);
                    return 2;
            }
        }
        catch (Exception mistake) when (mistake is ContentException or IOException)
        {
            Console.Error.WriteLine(mistake as ContentException ?? new ContentException(mistake.Message));
            return 1;
        }
        return GameConsole.ErrorCount == 0 ? 0 : 1;
    }

    /// <summary>Errors take the form that compilers use. A quiet build shows nothing else, and would fail without a reason.</summary>
    private static void Tell(ConsoleEntry entry)
    {
        if (entry.IsError)
        {
            var place = LogPlace.Match(entry.Text);
            Console.Error.WriteLine(place.Success
                ? new ContentException(entry.Text[place.Length..], place.Groups[1].Value, int.Parse(place.Groups[2].ValueSpan))
                : new ContentException(entry.Text));
        }
        else if (entry.Level == ConsoleLevel.Warning)
        {
            Console.Error.WriteLine(entry);
        }
    }

    private static PackedContent Pack(string sources, string world) =>
        new Packer(sources, Path.Combine(world, "Cache"), Platform).Pack(typeof(Program).Assembly.GetTypes());

    /// <summary>This project refers to every project in the folder of script modules, so they are built and lie beside it.</summary>
    private static Assembly[] Modules(string sources) =>
    [
        .. Directory.GetDirectories(Path.Combine(sources, "../Modules"))
            .SelectMany(folder => Directory.GetFiles(folder, "*.csproj"))
            .Select(project => Assembly.Load(Path.GetFileNameWithoutExtension(project))),
    ];

    /// <summary>Everything that lies beside the program is written here, and nothing else stays in its two folders.</summary>
    private static void Ship(PackedContent content, Assembly[] modules, string world, string keyFile)
    {
        var release = new Release(IsDownloaded);
        string bundles = $"{Config.AssetBundlePath}/{Platform}";
        foreach (var (name, bundle) in content.Bundles)
            release.Add($"{bundles}/{name}", EncipheredBundles.Contains(name) ? Cipher.Encipher(bundle, name) : bundle);
        foreach (var (path, file) in content.Data)
            release.Add(path, file);
        string[] moduleFiles = Array.ConvertAll(modules, module => module.Location);
        ModulePacker.CheckReferences(moduleFiles, content.Data);
        ModulePacker.Pack(moduleFiles, release.Add);

        using var key = SigningKey.Open(keyFile);
        OutputFolder package = new(Path.Combine(world, "Package")), host = new(Path.Combine(world, "Host"));
        foreach (var (path, file) in content.BuiltIn)
            package.Write($"{BuiltIn.FolderName}/{path}", file);
        release.WritePackage(package, key);
        release.WriteHost(host, key);
        LanguagePacks.WritePackage(package);
        LanguagePacks.WriteHost(host, release);

        // The game server goes by the same tables, and finds them under their plain names.
        foreach (var (path, file) in content.Data.Where(file => file.Path.StartsWith("PBDatas/", StringComparison.Ordinal)))
            host.Write(path, file);
        foreach (var (path, file) in content.HostFiles)
            host.Write(path, file);
        package.RemoveLeftovers();
        host.RemoveLeftovers();
    }

    /// <summary>
    /// The gallery runs without an update, so the tables that it reads are in the package. So is the list of servers, which an update
    /// without a valid signature cannot bring.
    /// </summary>
    private static bool IsDownloaded(string path) => DownloadedFolders.Any(folder => path.StartsWith(folder, StringComparison.Ordinal))
        && !BattleDemo.Tables.Append(nameof(SERVER_CONF)).Contains(Path.GetFileNameWithoutExtension(path));

    private static (Int2 Size, double Seconds)? Framing(string[] arguments) =>
        arguments.Length <= 3 && (arguments.ElementAtOrDefault(0) ?? "1334x750").Split('x') is [var first, var second]
        && ushort.TryParse(first, out ushort width) && ushort.TryParse(second, out ushort height)
        && double.TryParse(arguments.ElementAtOrDefault(1) ?? "0.1", NumberStyles.Float, CultureInfo.InvariantCulture, out double seconds)
            ? (new Int2(width, height), seconds)
            : null;
}
