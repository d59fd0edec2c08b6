using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Engine.Platform;

/// <summary>A small JSON file that only the user can read. Failures are logged, never with the file's content.</summary>
internal static class PrivateJsonFile
{
    /// <summary>The file's content; a new object if there is none. A damaged file is set aside instead of being overwritten.</summary>
    public static T Read<T>(string path, JsonTypeInfo<T> type) where T : new()
    {
        try
        {
            try
            {
                return File.Exists(path) ? JsonSerializer.Deserialize(File.ReadAllBytes(path), type) ?? new T() : new T();
            }
            catch (JsonException e)
            {
                GameConsole.Warning($"{path} is damaged in line {e.LineNumber + 1}; it is set aside and begun anew.");
                File.Move(path, path + ".damaged", overwrite: true);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GameConsole.Error($"{path} could not be read: {e.Message}");
        }
        return new T();
    }

    public static bool Write<T>(string path, T content, JsonTypeInfo<T> type)
    {
        try
        {
            AtomicFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(content, type), onlyForUser: true, durable: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GameConsole.Error($"{path} could not be written: {e.Message}");
            return false;
        }
    }
}
