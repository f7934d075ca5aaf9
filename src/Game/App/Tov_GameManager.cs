using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The root manager of the game.</summary>
public sealed class Tov_GameManager : kISingleton<Tov_GameManager>
{
    /// <summary>The client's copy of the server's clock.</summary>
    [State]
    public DateTime serverTime;
}
