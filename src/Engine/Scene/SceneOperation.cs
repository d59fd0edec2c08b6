using Engine.Routines;

namespace Engine.Scene;

/// <summary>The adding or unloading of a scene. It also ends when there is no such scene; that is logged.</summary>
public sealed class SceneOperation : Wait
{
    private bool _isDone;

    internal SceneOperation()
    {
    }

    public override bool IsDone => _isDone;

    public float Progress => _isDone ? 1 : 0;

    internal void Finish() => _isDone = true;
}
