namespace Engine.Platform;

/// <summary>
/// Calls into the app that hosts the game on a phone. Arguments are text, int, long, float, bool, bytes or a
/// <see cref="HostObject"/>; results are the same without bytes. A call that fails raises.
/// </summary>
public interface IHostBridge
{
    T? GetStatic<T>(string className, string field);

    T? GetField<T>(HostObject target, string field);

    void CallStatic(string className, string method, params object?[] arguments);

    T? CallStatic<T>(string className, string method, params object?[] arguments);

    void Call(HostObject target, string method, params object?[] arguments);

    T? Call<T>(HostObject target, string method, params object?[] arguments);

    HostObject New(string className, params object?[] arguments);
}
