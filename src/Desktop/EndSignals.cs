using System.Runtime.InteropServices;

namespace Hollin.TovRPG.Desktop;

/// <summary>Hears when the system or a terminal asks the program to end, as when the player logs out, so that it can close the game properly first.</summary>
internal sealed class EndSignals : IDisposable
{
    /// <summary>
    /// The milliseconds within which several signals count as one request, since many systems send two at once. A later one comes from somebody who is
    /// tired of waiting, and ends the program on the spot.
    /// </summary>
    private const int SameRequest = 2000;

    private readonly PosixSignalRegistration[] registrations;

    /// <summary>When the first signal came, in milliseconds since the system started, or 0. Other threads set it.</summary>
    private long firstAt;

    public EndSignals() =>
        registrations = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(kind => PosixSignalRegistration.Create(kind, Hear))];

    /// <summary>Whether the program must end.</summary>
    public bool HaveCome => Volatile.Read(ref firstAt) != 0;

    public void Dispose() => Array.ForEach(registrations, static registration => registration.Dispose());

    private void Hear(PosixSignalContext signal)
    {
        long now = Environment.TickCount64;
        long first = Interlocked.CompareExchange(ref firstAt, now, 0);
        signal.Cancel = first == 0 || now - first < SameRequest;
    }
}
