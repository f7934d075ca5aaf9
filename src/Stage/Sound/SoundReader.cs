using Concentus;

namespace Stagecraft;

/// <summary>Decodes a sound piece by piece. The samples of the channels come in turn.</summary>
internal sealed class SoundReader : IDisposable
{
    private readonly byte[] sound;
    private readonly SoundHead head;
    private readonly Range[] packets;
    private readonly bool repeats;
    private readonly IOpusDecoder decoder;

    /// <summary>The samples of the last packet. Those before <see cref="unread"/> have been read, or skipped.</summary>
    private readonly short[] decoded;
    private int unread;

    /// <summary>The next packet.</summary>
    private int next;

    /// <summary>The samples of each channel that are still to be skipped before the sound, and those until its end.</summary>
    private int lead, left;

    /// <param name="sound">The sound as packages hold it.</param>
    /// <param name="repeats">Whether the first sample follows the last one, without an end.</param>
    public SoundReader(byte[] sound, bool repeats)
    {
        packets = PackedSound.FindPackets(sound);
        this.sound = sound;
        this.repeats = repeats;
        head = SoundHead.Read(sound);
        decoded = new short[PackedSound.PacketLength * head.Channels];
        OpusCodecFactory.AttemptToUseNativeLibrary = false;
        decoder = OpusCodecFactory.CreateDecoder(PackedSound.Rate, head.Channels);
        Rewind();
    }

    public int Channels => head.Channels;

    /// <summary>Decodes the whole sound.</summary>
    public static short[] ReadAll(byte[] sound)
    {
        using var reader = new SoundReader(sound, repeats: false);
        var samples = new short[reader.head.Length * reader.Channels];
        reader.Read(samples);
        return samples;
    }

    /// <summary>Fills the array with what comes next. Returns how many samples it has got, which are fewer only at the end.</summary>
    public int Read(Span<short> samples)
    {
        int filled = 0;
        while (filled < samples.Length && (left > 0 || repeats))
        {
            if (left == 0)
            {
                BeginAnew();
            }

            if (unread == decoded.Length)
            {
                Decode();
            }

            int count = Math.Min(Math.Min(decoded.Length - unread, samples.Length - filled), left * Channels);
            decoded.AsSpan(unread, count).CopyTo(samples[filled..]);
            unread += count;
            filled += count;
            left -= count / Channels;
        }

        return filled;
    }

    public void Dispose() => decoder.Dispose();

    /// <summary>Goes on with the first sample after the last one.</summary>
    private void BeginAnew()
    {
        // Only a sound that was made to repeat begins with one of its last packets: see SoundHead.
        bool isEndless = head.First > 0;
        if (isEndless)
        {
            // The decoder goes on from the last packet to the first, so there is no seam.
            left = head.Length;
        }
        else
        {
            Rewind();
        }
    }

    private void Rewind()
    {
        decoder.ResetState();
        next = head.First;
        unread = decoded.Length;
        (lead, left) = (head.Lead, head.Length);
    }

    private void Decode()
    {
        decoder.Decode(sound.AsSpan(packets[next]), decoded, PackedSound.PacketLength, decode_fec: false);
        next = (next + 1) % packets.Length;
        int skipped = Math.Min(lead, PackedSound.PacketLength);
        lead -= skipped;
        unread = skipped * Channels;
    }
}
