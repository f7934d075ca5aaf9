using Concentus;
using Concentus.Enums;
using ContentBuilder.Sounds.Synth;
using Stagecraft;

namespace ContentBuilder.Sounds;

/// <summary>Packs finished waves as Opus, which needs a twentieth of their size.</summary>
internal static class Packer
{
    /// <summary>The bits in a second. With fewer, loudness, peaks and spectrum begin to differ from those of the wave; with more, they come no nearer.</summary>
    private const int Bits = 80_000;

    /// <summary>The packets after which encoder and decoder surely agree, wherever they begin.</summary>
    private const int LeadPackets = 10;

    /// <summary>The most bytes that a packet can have.</summary>
    private const int LargestPacket = 1275;

    /// <summary>Packs a wave. Fails with InvalidDataException if it is too short to repeat.</summary>
    public static byte[] Pack(Wave wave)
    {
        int length = LengthOf(wave);
        float[][] channels = [.. wave.Channels.Select(channel => Resampler.Convert(channel, length, wave.Loops))];
        OpusCodecFactory.AttemptToUseNativeLibrary = false;
        using IOpusEncoder encoder = OpusCodecFactory.CreateEncoder(PackedSound.Rate, channels.Length, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = Bits;
        encoder.ForceMode = OpusMode.MODE_CELT_ONLY;
        encoder.Complexity = 10;

        // The encoder looks ahead, so that all comes out later by as much.
        int delay = encoder.Lookahead;
        if (!wave.Loops)
        {
            int all = (delay + length + PackedSound.PacketLength - 1) / PackedSound.PacketLength;
            return PackedSound.Write(new SoundHead(Mark: 0, length, First: 0, Lead: delay, channels.Length), Enumerable.Range(0, all).Select(Encode));
        }

        int count = length / PackedSound.PacketLength;
        if (count <= LeadPackets)
        {
            throw new InvalidDataException($"it must last longer than {1000 * LeadPackets * PackedSound.PacketLength / PackedSound.Rate} ms to repeat");
        }

        // A player of a repeating wave decodes its last packets before the first one, so the encoder has to do the same. It encodes the end of the wave first, and
        // what comes out of that is dropped.
        foreach (int packet in Enumerable.Range(-LeadPackets, LeadPackets))
        {
            _ = Encode(packet);
        }

        int lead = (LeadPackets * PackedSound.PacketLength) + delay;
        var head = new SoundHead(Mark: 0, length, First: count - LeadPackets, lead, channels.Length);
        return PackedSound.Write(head, Enumerable.Range(0, count).Select(Encode));

        // Encodes a packet. Before the beginning of a repeating wave lies its end, and after the end of any other wave there is silence.
        byte[] Encode(int packet)
        {
            var samples = new float[PackedSound.PacketLength * channels.Length];
            for (int i = 0; i < samples.Length; i++)
            {
                int at = (packet * PackedSound.PacketLength) + (i / channels.Length);
                samples[i] = wave.Loops ? channels[i % channels.Length][(at + length) % length]
                    : at < length ? channels[i % channels.Length][at]
                    : 0;
            }

            var bytes = new byte[LargestPacket];
            return bytes[..encoder.Encode(samples, PackedSound.PacketLength, bytes, bytes.Length)];
        }
    }

    /// <summary>
    /// The samples that a wave gets. A repeating one fills whole packets, so that its first packet can follow the last one. For this it becomes up to a
    /// hundredth of a second longer or shorter, which no ear hears in its pitch.
    /// </summary>
    public static int LengthOf(Wave wave)
    {
        double length = (double)wave.Length * PackedSound.Rate / Samples.Rate;
        return wave.Loops ? (int)Math.Round(length / PackedSound.PacketLength) * PackedSound.PacketLength : (int)Math.Round(length);
    }
}
