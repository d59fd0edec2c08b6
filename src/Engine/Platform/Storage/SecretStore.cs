namespace Engine.Platform;

/// <summary>Tokens and passwords that may be remembered: a file of their own that only the user can read, written at once.</summary>
public static class SecretStore
{
    /// <summary>In the player's folder.</summary>
    public const string FileName = "secrets.json";

    private static string FilePath => Path.Combine(App.PersistentPath, FileName);

    public static string? Get(string key) => Read().GetValueOrDefault(key);

    public static bool Has(string key) => Read().ContainsKey(key);

    /// <returns>Whether the secret is on disk.</returns>
    public static bool Set(string key, string value)
    {
        Dictionary<string, string> secrets = Read();
        secrets[key] = value;
        return Write(secrets);
    }

    /// <returns>Whether the secret is gone.</returns>
    public static bool Delete(string key)
    {
        Dictionary<string, string> secrets = Read();
        return !secrets.Remove(key) || Write(secrets);
    }

    /// <returns>Whether the secrets are gone.</returns>
    public static bool DeleteAll() => Write([]);

    private static Dictionary<string, string> Read() => PrivateJsonFile.Read(FilePath, StorageJson.Default.DictionaryStringString);

    private static bool Write(Dictionary<string, string> secrets) =>
        PrivateJsonFile.Write(FilePath, secrets, StorageJson.Default.DictionaryStringString);
}
