namespace Engine.Scene;

/// <summary>
/// Is told when the world matrix of a transform goes out of date: once, and not again until that matrix has been read.
/// The slot is the number under which the watcher knows the transform.
/// </summary>
internal interface IMoveWatcher
{
    void Moved(int slot);
}
