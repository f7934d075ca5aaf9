using Stagecraft;

/// <summary>
/// Tells the log once whether the network answers. A metered network isn't tried and counts as none. Reserved: no scene carries it.
/// </summary>
public sealed class kNetworkChecker : Component
{
    /// <summary>The seconds for which it waits for an answer.</summary>
    private const float Patience = 2;

    /// <summary>A public server that answers pings.</summary>
    public string address = "1.1.1.1";

    protected override void OnStarted() => StartRoutine(Check());

    private IEnumerator<Wait> Check()
    {
        if (Stage.Device.Network() == Reach.Unmetered)
        {
            using var ping = new System.Net.NetworkInformation.Ping();
            Task<System.Net.NetworkInformation.PingReply> answer = ping.SendPingAsync(address, (int)(Patience * 1000));
            float end = Stage.Clock.Time + Patience;
            yield return Wait.Until(() => answer.IsCompleted || Stage.Clock.Time >= end);
            if (answer.IsCompletedSuccessfully && answer.Result.Status == System.Net.NetworkInformation.IPStatus.Success)
            {
                Log.Info("Internet is available! ;)");
                yield break;
            }
        }

        Log.Info("No Internet :(");
    }
}
