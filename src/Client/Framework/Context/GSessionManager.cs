namespace glib;

/// <summary>Keeps the sessions by name. A session that is replaced is not disposed.</summary>
public sealed class GSessionManager : Singleton<GSessionManager>, ILifeControllable
{
    public const string DefaultSessionName = "__default_";
    public const string ErrorSessionName = "__error_";

    private readonly Dictionary<string, GSession?> _sessions = [];
    private bool _initialized;

    public void Initialize(object? context)
    {
        if (_initialized)
            return;
        _initialized = true;
        Create(ErrorSessionName);
        Create(DefaultSessionName);
    }

    public void Dispose()
    {
    }

    /// <summary>The session of that name; an unknown name gives the error session.</summary>
    public GSession? GetSession(string name) =>
        _sessions.TryGetValue(name, out GSession? session) || _sessions.TryGetValue(ErrorSessionName, out session)
            ? session
            : throw new InvalidOperationException("There are no sessions before G.Initialize.");

    public GSession? GetDefaultSession() => GetSession(DefaultSessionName);

    public void SetDefaultSession(GSession? session) => _sessions[DefaultSessionName] = session;

    public GSession CreateNewDefaultSession(object? context = null) => Create(DefaultSessionName);

    /// <summary>A new session; null for a name that is missing, reserved or taken.</summary>
    public GSession? CreateNewSession(string? name, object? context = null)
    {
        if (name is DefaultSessionName or ErrorSessionName)
            Log.Error("could not create reserved session:" + name);
        else if (name != null && _sessions.ContainsKey(name))
            Log.Error("session map already has key:" + name);
        else if (name != null)
            return Create(name);
        return null;
    }

    private GSession Create(string name)
    {
        var session = new GSession();
        session.Initialize(name);
        _sessions[name] = session;
        return session;
    }
}
