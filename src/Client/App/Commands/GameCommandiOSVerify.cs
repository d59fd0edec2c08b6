/// <summary>Switches between the usual game and the one that a store's reviewers see.</summary>
public sealed class GameCommandiOSVerify
{
    private bool _openStatus;

    public void Handle()
    {
        _openStatus = !_openStatus;
        Global.IsAppStoreVerify = _openStatus;
    }
}
