using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using glib;
using Velquin.Testing;

namespace Client.Tests;

/// <summary>
/// Base of tests that use the client's services: a freshly started <see cref="G"/> with its dispatcher and timers, the settings
/// as they stand in the file, an empty package and an empty data folder. Whatever the named loggers report as an error counts too.
/// </summary>
public abstract class ClientTest : EngineTest
{
    protected ClientTest()
    {
        SettingsFile.Forget();
        App.PersistentPath = Path.Combine(TempFolder, "Data");
        App.PackagePath = Path.Combine(TempFolder, "Package");
        App.Version = "1.0.0";
        App.SystemLanguage = SystemLanguage.ChineseSimplified;
        MainThreadGuard.IsOn = true;
        Debug.enabled = true;
        Log.enabled = false;
        LogSystem.Instance.Default.SetEnable(true);

        G.Initialize();

        // Tests take their replacements out again, which the hotfixer reports as an error.
        HotfixLog.Error = text =>
        {
            if (!text.EndsWith("is null!", StringComparison.Ordinal))
                Log.Error(text);
        };
        Loom.Init();
        Make<UpdateManager>().Owner.KeepAcrossScenes();
    }

    /// <summary>Puts a file into the package, where the client finds it as if it had been shipped.</summary>
    protected static void Ship(string relativePath, byte[] content) => AtomicFile.Write(App.Inside(App.PackagePath, relativePath), content);

    /// <inheritdoc cref="Ship(string, byte[])"/>
    protected static void Ship(string relativePath, string text) => AtomicFile.WriteText(App.Inside(App.PackagePath, relativePath), text);

    /// <summary>Loads an empty scene: everything goes that is not kept across scenes.</summary>
    protected static void UnloadScene()
    {
        Ship($"{BuiltIn.FolderName}/Empty.scene", """{ "format": 1, "objects": [], "roots": [] }""");
        SceneLoader.Load("Empty");
    }

    /// <summary>Gives <see cref="Language"/> these "key = value" lines.</summary>
    protected static void Translate(params string[] lines)
    {
        Dictionary<string, string> texts = [];
        TextParser.Parse(string.Join('\n', lines), ref texts);
        Language.MergeDicitionary(texts);
    }
}
