namespace Engine.Platform;

/// <summary>
/// Tokens and passwords that may be remembered: a file of their own that only the user can read, written at once. While the file
/// cannot be read, it seems empty and takes nothing, so that no secret in it is lost.
/// </summary>
public static class SecretStore
{
    /// <summary>In the player's folder.</summary>
    public const string FileName = "secrets.json";

    static SecretStore() => GameLoop.Resetting += () => DamagedFile = null;

    /// <summary>Where this run has put a damaged file, whose secrets are unknown since; else null.</summary>
    public static string? DamagedFile { get; private set; }

    private static string FilePath => Path.Combine(App.PersistentPath, FileName);

    public static string? Get(string key) => Read()?.GetValueOrDefault(key);

    public static bool Has(string key) => Read()?.ContainsKey(key) == true;

    /// <returns>Whether the secret is on disk.</returns>
    public static bool Set(string key, string value)
    {
        if (Read() is not { } secrets)
            return false;

        secrets[key] = value;
        return Write(secrets);
    }

    /// <summary>Gives out the stored secret or, where there is none, stores the given one.</summary>
    /// <param name="secret">Becomes the stored one. Keeps its value if the file can be neither read nor written.</param>
    /// <returns>Whether the secret is on disk.</returns>
    public static bool GetOrSet(string key, ref string secret)
    {
        if (Read() is not { } secrets)
            return false;

        if (secrets.GetValueOrDefault(key) is { } stored)
        {
            secret = stored;
            return true;
        }
        secrets[key] = secret;
        return Write(secrets);
    }

    /// <returns>Whether the secret is gone.</returns>
    public static bool Delete(string key) => Read() is { } secrets && (!secrets.Remove(key) || Write(secrets));

    /// <returns>Whether the secrets are gone.</returns>
    public static bool DeleteAll() => Write([]);

    private static Dictionary<string, string>? Read() => PrivateJsonFile.Read(
        FilePath, StorageJson.Default.DictionaryStringString, onSetAside: aside => DamagedFile = aside);

    private static bool Write(Dictionary<string, string> secrets) =>
        PrivateJsonFile.Write(FilePath, secrets, StorageJson.Default.DictionaryStringString);
}
