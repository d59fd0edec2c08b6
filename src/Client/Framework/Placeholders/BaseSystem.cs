using System.Collections;

/// <summary>A system without work of its own.</summary>
[ForScripts]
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
