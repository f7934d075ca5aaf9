using System.Collections.Concurrent;
using System.Diagnostics;

namespace Stagecraft;

/// <summary>
/// Plays sounds on a thread of its own, which goes on even if a frame takes long, and sleeps while nothing plays. Without a sound card everything goes on,
/// silently.
/// </summary>
public sealed class SoundDesk : IDisposable
{
    /// <summary>The milliseconds after which the thread goes on with what plays, and those after which it looks whether the sound card is still there.</summary>
    private const int Round = 10, Look = 1000;

    /// <summary>The longest time in seconds that counts as passed between two rounds. After a pause the volumes would jump otherwise.</summary>
    private const float LongestStep = 0.1f;

    private readonly ConcurrentQueue<Voice> fresh = new();
    private readonly AutoResetEvent work = new(initialState: false);
    private Thread? thread;
    private volatile bool isDone;

    /// <summary>Whether nothing is heard although every sound goes on.</summary>
    public bool IsHushed { get; set; }

    /// <summary>Lets the stage sound. A window does this, while tests and pictures stay silent.</summary>
    public void SwitchOn()
    {
        thread = new Thread(Run) { IsBackground = true, Name = "Sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Plays a sound. Returns null where nothing sounds.</summary>
    /// <param name="clip">The sound.</param>
    /// <param name="beside">A tune as long as the clip, which runs in step with it; or null.</param>
    /// <param name="loop">Whether it begins anew until it is stopped.</param>
    /// <param name="volume">From 0 to 1.</param>
    /// <param name="besideVolume">The volume of the tune beside the clip.</param>
    internal Voice? Start(SoundClip clip, SoundClip? beside, bool loop, float volume, float besideVolume)
    {
        if (thread == null || isDone)
        {
            return null;
        }

        var voice = new Voice(clip, beside, loop, Wake) { Volume = volume, BesideVolume = besideVolume };
        fresh.Enqueue(voice);
        work.Set();
        return voice;
    }

    public void Dispose()
    {
        isDone = true;
        if (thread != null)
        {
            work.Set();
            thread.Join();
            thread = null;
        }

        work.Dispose();
    }

    private void Wake()
    {
        if (!isDone)
        {
            work.Set();
        }
    }

    private void Run()
    {
        try
        {
            using SoundCard? card = SoundCard.Open();
            if (card == null)
            {
                Log.Info("There is no sound card; the game goes on silently.");
            }
            else
            {
                Play(card);
            }
        }
        catch (Exception fault)
        {
            Log.Warn($"The sound card can't be used: {fault.Message}");
        }

        isDone = true;
        fresh.Clear();
    }

    private void Play(SoundCard card)
    {
        using var mixer = new SoundMixer(static (clip, fault) => Log.Error($"Sound {clip.Name} can't be played: {fault.Message}"));

        // The runtime compiles the decoder when it is first used, and the first tune would be late for it. So a sound at volume 0 comes before.
        mixer.Add(new Voice(MakeNoise(), beside: null, loop: false, Wake));
        bool isThere = true;
        long last = Stopwatch.GetTimestamp(), lastLook = last;
        while (!isDone)
        {
            while (fresh.TryDequeue(out Voice? voice))
            {
                mixer.Add(voice);
            }

            long now = Stopwatch.GetTimestamp();
            mixer.Advance(Math.Min(LongestStep, (float)Stopwatch.GetElapsedTime(last, now).TotalSeconds), IsHushed);
            last = now;
            if (Stopwatch.GetElapsedTime(lastLook, now).TotalMilliseconds >= Look)
            {
                isThere = card.StayConnected();
                lastLook = now;
            }

            work.WaitOne(mixer.IsAtRest ? Timeout.Infinite : isThere ? Round : Look);
        }
    }

    /// <summary>A tenth of a second of noise, which is what a decoder makes of bytes without a meaning.</summary>
    private static SoundClip MakeNoise()
    {
        const int Packets = 5, StereoPacket = 0xFC;
        var packet = new byte[200];
        new Random(1).NextBytes(packet);
        packet[0] = StereoPacket;
        var head = new SoundHead(Mark: 0, Packets * PackedSound.PacketLength, First: 0, Lead: 0, Channels: 2);
        byte[] sound = PackedSound.Write(head, Enumerable.Repeat(packet, Packets));
        return new SoundClip("noise", SoundHead.Read(sound), () => sound);
    }
}
