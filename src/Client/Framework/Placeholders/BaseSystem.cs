using System.Collections;

/// <summary>A system without work of its own, kept for scripts.</summary>
public class BaseSystem : Singleton<BaseSystem>
{
    public IEnumerator Initialize()
    {
        yield break;
    }

    public virtual void Dispose()
    {
    }
}
