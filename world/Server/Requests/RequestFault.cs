namespace Velquin.Server;

/// <summary>What can be made to go wrong with a single request; see <see cref="RequestRouter.Faults"/>.</summary>
public enum RequestFault
{
    None,

    /// <summary>It is answered with an error instead of being carried out.</summary>
    Refused,

    /// <summary>It is neither carried out nor answered.</summary>
    Dropped,

    /// <summary>It is carried out, but not answered.</summary>
    Unanswered,

    /// <summary>It is carried out, and answered only when the next request comes.</summary>
    Late,

    /// <summary>The server hangs up instead of carrying it out.</summary>
    LinkLost,
}
