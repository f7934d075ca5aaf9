namespace Stagecraft;

/// <summary>A sound of a package. Its samples are read and decoded when it plays.</summary>
public sealed class SoundClip : IEquatable<SoundClip>
{
    private readonly SoundHead head;
    private readonly Func<byte[]> read;

    /// <param name="name">The name in the package.</param>
    /// <param name="head">The beginning of the packed sound.</param>
    /// <param name="read">Reads the packed sound. It is called on another thread.</param>
    internal SoundClip(string name, SoundHead head, Func<byte[]> read)
    {
        Name = name;
        this.head = head;
        this.read = read;
    }

    public string Name { get; }

    /// <summary>The length in seconds.</summary>
    public float Length => (float)head.Length / PackedSound.Rate;

    /// <summary>Whether the clip is music or a jingle, which is in stereo. Effects aren't.</summary>
    internal bool IsTune => head.Channels == 2;

    /// <summary>Clips of one name with the same data count as one sound, since a package may be opened anew while its tune plays.</summary>
    public bool Equals(SoundClip? other) => other != null && other.Name == Name && other.head == head;

    public override bool Equals(object? other) => Equals(other as SoundClip);

    public override int GetHashCode() => HashCode.Combine(Name, head);

    /// <summary>Reads the sound as its package holds it. Fails if that can't be done.</summary>
    internal byte[] Read() => read();
}
