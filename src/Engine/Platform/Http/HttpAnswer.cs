/*
 * Carries the outcome of a web exchange or a file read from the worker to the request, with
 * factories for the cases that have no response headers.
 */
using System.Collections.ObjectModel;

namespace Engine.Platform;

/// <summary>How a request ended. A status of 0 means that no whole answer came.</summary>
internal sealed record HttpAnswer(int Status, string? Error, byte[] Body, IReadOnlyDictionary<string, string> Headers)
{
    public static IReadOnlyDictionary<string, string> NoHeaders => ReadOnlyDictionary<string, string>.Empty;

    public static HttpAnswer Failure(string error) => new(0, error, [], NoHeaders);

    /// <summary>
    /// Success takes status 200, so callers treat it like a web answer. The listed exceptions
    /// become a failure with status 0.
    /// </summary>
    public static HttpAnswer OfFile(string path)
    {
        try
        {
            return new HttpAnswer(200, null, File.ReadAllBytes(path), NoHeaders);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return Failure(e.Message);
        }
    }
}
