using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Scene;

/// <summary>Calls from the host app into the scene. They reach only methods marked <see cref="HostMessageAttribute"/>.</summary>
public static class HostMessages
{
    private static readonly ConcurrentQueue<(string Target, string Method, string? Text)> Pending = new();

    static HostMessages() => GameLoop.Resetting += Pending.Clear;

    /// <summary>In a later frame, calls the method on every component of the active object of that name. Any thread.</summary>
    public static void Deliver(string objectName, string method, string? text = null) => Pending.Enqueue((objectName, method, text));

    internal static void DeliverPending()
    {
        for (int left = Pending.Count; left > 0 && Pending.TryDequeue(out (string Target, string Method, string? Text) message); left--)
        {
            bool wasTaken = false;
            foreach (Component component in SceneObject.Find(message.Target)?.GetAll<Component>() ?? [])
                wasTaken |= Call(component, message.Method, message.Text);

            if (!wasTaken)
            {
                // The text stays out of the log: it may be a token.
                GameConsole.Warning($"No active object \"{message.Target}\" takes the host message \"{message.Method}\".");
            }
        }
    }

    private static bool Call(Component component, string name, string? text)
    {
        MethodInfo? withText = component.MethodByName(name, 1, typeof(HostMessageAttribute));
        MethodInfo? without = component.MethodByName(name, 0, typeof(HostMessageAttribute));
        MethodInfo? method = text is null ? without ?? withText : withText ?? without;
        if (method is null || component.IsDestroyed)
            return false;

        object?[] arguments = method == withText ? [text] : [];
        Guarded.Run(() => method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null), component);
        return true;
    }
}
