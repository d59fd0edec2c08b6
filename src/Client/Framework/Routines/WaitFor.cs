using System.Collections;
using Engine.Routines;

/// <summary>Routines that last a number of frames.</summary>
public static class WaitFor
{
    public static RoutineHandle? Frames(int frames) => RoutineProxy.Start(new WaitForFrames(frames));

    /// <summary>Ends that many frames after it was started.</summary>
    public sealed class WaitForFrames(int frames) : IEnumerator
    {
        private readonly int frames = frames;
        private int currentFrame;

        public object Current => currentFrame;

        public bool MoveNext() => currentFrame++ < frames;

        public void Reset() => currentFrame = 0;
    }
}
