using Engine;

/// <summary>Gives a class one instance for the whole process, made on first use. Main thread only.</summary>
public class Singleton<T> where T : class, new()
{
    private static T? _instance;

    static Singleton() => GameLoop.Resetting += __Reset__;

    public static T Instance => _instance ??= new T();

    /// <summary>Forgets the instance without telling it; the next use makes a new one.</summary>
    public static void __Reset__() => _instance = null;
}
