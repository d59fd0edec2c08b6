using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Engine.Platform;

/// <summary>A small JSON file that only the user can read. Failures are logged, never with the file's content.</summary>
internal static class PrivateJsonFile
{
    public const int UsualPatience = 200;

    private const int Pause = 40;

    /// <summary>
    /// The file's content; a new object if there is no file, or a damaged one, which is set aside. Null if there is one that cannot be
    /// read: nobody knows what is in it, so it must not be written over.
    /// </summary>
    /// <param name="patience">In milliseconds: how long to wait for another program that holds the file.</param>
    /// <param name="onSetAside">Gets the new place of a damaged file.</param>
    public static T? Read<T>(string path, JsonTypeInfo<T> type, int patience = UsualPatience, Action<string>? onSetAside = null)
        where T : class, new()
    {
        try
        {
            try
            {
                return JsonSerializer.Deserialize(ReadPatiently(path, patience), type) ?? new T();
            }
            catch (JsonException e)
            {
                GameConsole.Warning($"{path} is damaged in line {e.LineNumber + 1}; it is set aside and begun anew.");
                string aside = path + ".damaged";
                File.Move(path, aside, overwrite: true);
                onSetAside?.Invoke(aside);
                return new T();
            }
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return new T();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GameConsole.Error($"{path} could not be read: {e.Message}");
            return null;
        }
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

    /// <summary>Virus scanners and backups hold a file for a moment. Missing files and missing rights are not worth the wait.</summary>
    private static byte[] ReadPatiently(string path, int patience)
    {
        for (int waited = 0; ; waited += Pause)
        {
            try
            {
                return File.ReadAllBytes(path);
            }
            catch (IOException e) when (e is not (FileNotFoundException or DirectoryNotFoundException) && waited < patience)
            {
#pragma warning disable RS0030 // The first settings are asked for before there is any frame in which to wait.
                Thread.Sleep(Pause);
#pragma warning restore RS0030
            }
        }
    }
}
