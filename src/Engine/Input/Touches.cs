using System.Numerics;

namespace Engine.Input;

/// <summary>The fingers on the screen, oldest first, those that lifted in this frame included. The pressed mouse is one of them.</summary>
public static class Touches
{
    private static readonly List<Finger> Fingers = [];

    public static IReadOnlyList<Finger> Active => Fingers;

    public static Finger? Find(int id)
    {
        foreach (Finger finger in Fingers)
        {
            if (finger.Id == id)
                return finger;
        }
        return null;
    }

    internal static void BeginFrame(float seconds)
    {
        Fingers.RemoveAll(static finger => finger.WentUp);
        foreach (Finger finger in Fingers)
            finger.BeginFrame(seconds);
    }

    internal static Finger Add(int id, Vector2 position)
    {
        var finger = new Finger(id, position);
        Fingers.Add(finger);
        return finger;
    }

    internal static void CancelAll()
    {
        foreach (Finger finger in Fingers)
        {
            if (!finger.WentUp)
                finger.Lift(canceled: true);
        }
    }
}
