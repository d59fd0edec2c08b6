using System.Collections;

/// <summary>The pools of what a battle shows many times. There are none while the client has no battle.</summary>
public static class BattlePool
{
    /// <summary>Start-up waits for this before it loads the login page.</summary>
    public static IEnumerator Init()
    {
        yield break;
    }
}
