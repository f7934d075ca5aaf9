namespace Stagecraft;

/// <summary>The way to the speakers. Only the thread that opens it can use it.</summary>
internal sealed unsafe class SoundCard : IDisposable
{
    private readonly nint device, context;

    /// <summary>Whether the card is away, so that the loss is told once.</summary>
    private bool isLost;

    /// <param name="device">A device that was just opened.</param>
    /// <param name="attributes">What the device is asked for, as OpenAL writes it; null for its usual settings.</param>
    public SoundCard(nint device, int[]? attributes = null)
    {
        this.device = device;
        context = OpenAl.CreateContext(device, attributes);
        if (context == 0 || OpenAl.SetThreadContext(context) == 0)
        {
            Dispose();
            throw new InvalidOperationException("The sound card refuses to play.");
        }
    }

    /// <summary>Opens the card that the system prefers. Returns null if there is none.</summary>
    public static SoundCard? Open()
    {
        nint device = OpenAl.OpenDevice(null);
        return device == 0 ? null : new SoundCard(device);
    }

    /// <summary>Fails if one of the last calls did, as when the card has no memory left.</summary>
    public static void Check()
    {
        if (OpenAl.TakeError() is var error and not 0)
        {
            throw new InvalidOperationException($"The sound card reports error {error:X}.");
        }
    }

    /// <summary>Makes a buffer with samples, those of the channels in turn.</summary>
    public static int MakeBuffer(ReadOnlySpan<short> samples, int channels)
    {
        OpenAl.MakeBuffers(1, out int buffer);
        Fill(buffer, samples, channels);
        Check();
        return buffer;
    }

    public static void Fill(int buffer, ReadOnlySpan<short> samples, int channels) =>
        OpenAl.Fill(buffer, channels == 2 ? OpenAl.Stereo16 : OpenAl.Mono16, samples, samples.Length * sizeof(short), PackedSound.Rate);

    /// <summary>
    /// Looks whether the card was unplugged, and if so tries to go on with the one that the system prefers now. The loss has stopped all sounds: tunes and
    /// repeating effects play again by themselves (see <see cref="Voice"/>), and others have ended. Returns whether there was a card.
    /// </summary>
    public bool StayConnected()
    {
        OpenAl.AskDevice(device, OpenAl.Connected, 1, out int isConnected);
        if (isConnected != 0)
        {
            isLost = false;
            return true;
        }

        if (!isLost)
        {
            isLost = true;
            Log.Warn("The sound card is gone; the game goes on silently until there is one again.");
        }

        var reopen = (delegate* unmanaged<nint, byte*, int*, byte>)OpenAl.FindFunction(device, "alcReopenDeviceSOFT");
        if (reopen != null)
        {
            reopen(device, null, null);
        }

        return false;
    }

    public void Dispose()
    {
        OpenAl.SetThreadContext(0);
        if (context != 0)
        {
            OpenAl.DestroyContext(context);
        }

        OpenAl.CloseDevice(device);
    }
}
