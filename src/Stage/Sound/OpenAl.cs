using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>The functions and numbers of the OpenAL library that the game needs.</summary>
internal static partial class OpenAl
{
    public const int SourceRelative = 0x202, Looping = 0x1007, Buffer = 0x1009, SourceState = 0x1010, BuffersProcessed = 0x1016;

    public const int Position = 0x1004, Gain = 0x100A;

    /// <summary>Two states of a source. The others don't matter here.</summary>
    public const int Playing = 0x1012, Paused = 0x1013;

    public const int Mono16 = 0x1101, Stereo16 = 0x1103;

    /// <summary>Asks a device whether it is still there.</summary>
    public const int Connected = 0x313;

    private const string Library = "openal";

    [LibraryImport(Library, EntryPoint = "alcOpenDevice", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint OpenDevice(string? name);

    [LibraryImport(Library, EntryPoint = "alcCloseDevice")]
    public static partial byte CloseDevice(nint device);

    [LibraryImport(Library, EntryPoint = "alcCreateContext")]
    public static partial nint CreateContext(nint device, int[]? attributes);

    [LibraryImport(Library, EntryPoint = "alcDestroyContext")]
    public static partial void DestroyContext(nint context);

    [LibraryImport(Library, EntryPoint = "alcSetThreadContext")]
    public static partial byte SetThreadContext(nint context);

    [LibraryImport(Library, EntryPoint = "alcGetIntegerv")]
    public static partial void AskDevice(nint device, int what, int count, out int value);

    [LibraryImport(Library, EntryPoint = "alcGetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint FindFunction(nint device, string name);

    [LibraryImport(Library, EntryPoint = "alGetError")]
    public static partial int TakeError();

    [LibraryImport(Library, EntryPoint = "alGenSources")]
    public static partial void MakeSources(int count, out int source);

    [LibraryImport(Library, EntryPoint = "alDeleteSources")]
    public static partial void DeleteSources(int count, in int source);

    [LibraryImport(Library, EntryPoint = "alSourcei")]
    public static partial void Set(int source, int what, int value);

    [LibraryImport(Library, EntryPoint = "alSourcef")]
    public static partial void Set(int source, int what, float value);

    [LibraryImport(Library, EntryPoint = "alSource3f")]
    public static partial void Set(int source, int what, float x, float y, float z);

    [LibraryImport(Library, EntryPoint = "alGetSourcei")]
    public static partial void Ask(int source, int what, out int value);

    [LibraryImport(Library, EntryPoint = "alSourcePlayv")]
    public static partial void Play(int count, int[] sources);

    [LibraryImport(Library, EntryPoint = "alSourcePausev")]
    public static partial void Pause(int count, int[] sources);

    [LibraryImport(Library, EntryPoint = "alSourceQueueBuffers")]
    public static partial void Queue(int source, int count, in int buffer);

    [LibraryImport(Library, EntryPoint = "alSourceUnqueueBuffers")]
    public static partial void Unqueue(int source, int count, out int buffer);

    [LibraryImport(Library, EntryPoint = "alGenBuffers")]
    public static partial void MakeBuffers(int count, out int buffer);

    [LibraryImport(Library, EntryPoint = "alDeleteBuffers")]
    public static partial void DeleteBuffers(int count, in int buffer);

    [LibraryImport(Library, EntryPoint = "alBufferData")]
    public static partial void Fill(int buffer, int format, ReadOnlySpan<short> samples, int bytes, int rate);
}
