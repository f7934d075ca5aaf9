using System.Buffers.Binary;
using System.IO.Hashing;
using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>What is known of a sound before it plays. It stands before the sound's packets.</summary>
/// <param name="Mark">Changes with the packets.</param>
/// <param name="Length">The number of samples of each channel.</param>
/// <param name="First">
/// The packet with which decoding begins. A decoder needs some packets until it is right, so in a sound without an end this is one of the last, which lead over
/// to the first one. In any other sound it is 0.
/// </param>
/// <param name="Lead">The samples of each channel that come out before those of the sound.</param>
/// <param name="Channels">Two for music, and one for an effect.</param>
internal readonly record struct SoundHead(ulong Mark, int Length, int First, int Lead, int Channels)
{
    public static int Size { get; } = Marshal.SizeOf<SoundHead>();

    public static SoundHead Read(ReadOnlySpan<byte> from) => MemoryMarshal.Read<SoundHead>(from);
}

/// <summary>The form in which packages hold a sound: its <see cref="SoundHead"/>, and then packets in Opus, each after its length in two bytes.</summary>
internal static class PackedSound
{
    /// <summary>The samples in a second, and those in a packet. Opus allows only a few values.</summary>
    public const int Rate = 48000, PacketLength = Rate / 50;

    /// <param name="head">What is known of the sound, but for its mark.</param>
    /// <param name="packets">The packets.</param>
    public static byte[] Write(SoundHead head, IEnumerable<byte[]> packets)
    {
        byte[] data = [.. packets.SelectMany(static packet => (byte[])[(byte)packet.Length, (byte)(packet.Length >> 8), .. packet])];
        head = head with { Mark = XxHash3.HashToUInt64(data) };
        return [.. MemoryMarshal.AsBytes(new ReadOnlySpan<SoundHead>(in head)), .. data];
    }

    /// <summary>Finds the packets in a packed sound. Fails with InvalidDataException if they aren't as they were written, or if the sound has no length.</summary>
    public static Range[] FindPackets(ReadOnlySpan<byte> sound)
    {
        // The mark covers only the packets. A repeating sound without a length would never come to its next sample.
        if (sound.Length < SoundHead.Size || SoundHead.Read(sound) is not { Length: > 0 } head || XxHash3.HashToUInt64(sound[SoundHead.Size..]) != head.Mark)
        {
            throw new InvalidDataException("Its data is damaged.");
        }

        var packets = new List<Range>();
        for (int end = SoundHead.Size; end < sound.Length;)
        {
            int start = end + sizeof(ushort);
            end = start + BinaryPrimitives.ReadUInt16LittleEndian(sound[end..]);
            packets.Add(start..end);
        }

        return [.. packets];
    }
}
