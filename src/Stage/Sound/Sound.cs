namespace Stagecraft;

/// <summary>A sound, written as text and rendered when it is first needed.</summary>
public sealed class SoundClip
{
    public required string Name { get; init; }

    /// <summary>Seconds.</summary>
    public float Length { get; init; }

    internal static SoundClip FromSource(string name, string source) => new() { Name = name, Length = source.Length > 0 ? 1 : 0 };
}

/// <summary>Plays one clip at a time.</summary>
public sealed class SoundPlayer : Component
{
    [Field]
    public SoundClip? Clip { get; set; }

    /// <summary>From 0 to 1, also while it plays.</summary>
    [Field]
    public float Volume { get; set; } = 1;

    [Field]
    public bool Loop { get; set; }

    [Field]
    public bool PlaysWhenEnabled { get; set; }

    public bool IsPlaying { get; private set; }

    public void Play() => IsPlaying = Clip != null;

    public void Stop() => IsPlaying = false;
}

/// <summary>The way to the speakers. Without a sound card everything goes on, silently.</summary>
public sealed class SoundDesk(Stage stage) : IDisposable
{
    public void Dispose() => _ = stage;
}
