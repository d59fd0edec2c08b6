namespace Velquin.Content.Gallery;

/// <summary>The parts of the gallery's list, in their order.</summary>
internal enum Chapter
{
    Look,
    Engine,
    Client,
}
