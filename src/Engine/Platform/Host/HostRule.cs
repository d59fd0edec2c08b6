using System.Text.Json.Nodes;

namespace Engine.Platform;

/// <summary>
/// What the <see cref="SimulatedHost"/> does for one method or field. In any value, the text "$0" stands for the first argument,
/// "$name" for what the object keeps under that name (nothing, false or 0 at first), and "$clipboard", "$uptimeMillis",
/// "$uptimeNanos" and "$unixMillis" for the desktop's own.
/// </summary>
public sealed class HostRule
{
    /// <summary>The result; where the caller expects an object, the name of its class.</summary>
    public JsonNode? Answer { get; init; }

    /// <summary>Values that the object remembers from now on.</summary>
    public JsonObject Keep { get; init; } = [];

    /// <summary>A web address to open in the desktop's browser.</summary>
    public JsonNode? Open { get; init; }

    /// <summary>A file in the player's folder, which gets the bytes among the arguments.</summary>
    public string? Save { get; init; }

    /// <summary>The name of the scene object to which a message goes in a later frame.</summary>
    public JsonNode? To { get; init; }

    /// <summary>The method that takes the message.</summary>
    public string? Send { get; init; }

    /// <summary>The text of the message; an object is sent as JSON.</summary>
    public JsonNode? Text { get; init; }
}
