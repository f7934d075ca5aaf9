using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using ContentBuilder.Sounds.Synth;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Sound;

/// <summary>Records what a player would hear during a tour. OpenAL writes it into a file, so that no sound card is needed.</summary>
internal sealed class Recording : IDisposable
{
    /// <summary>Samples have 32 bits, so that too loud ones can be measured.</summary>
    private const int SampleBytes = 4;

    /// <summary>The bytes of a moment, which has a sample for each of the two channels.</summary>
    private const int Frame = 2 * SampleBytes;

    /// <summary>The bytes before the first sample. OpenAL writes the long form of the header, which has 24 bytes more than the usual one.</summary>
    private const int Header = 68;

    private readonly string folder = Directory.CreateTempSubdirectory("bench-sound").FullName;

    /// <summary>The tour's measures with the moment of each, in seconds of the recording. Before the first sound there is no recording yet.</summary>
    private readonly List<(string Name, double At)> marks = [];

    /// <summary>What the program has printed.</summary>
    public string Output { get; private set; } = "";

    private string WavePath => Path.Combine(folder, "heard.wav");

    /// <summary>Plays the lines of a tour. Each "measure NAME" ends a part of that name; parts named "-" are only passed.</summary>
    /// <param name="program">The program's file.</param>
    /// <param name="options">Its options, beside those for the tour.</param>
    /// <param name="tour">The lines.</param>
    /// <param name="hasEffects">Whether the player hears effects, and not only music.</param>
    /// <exception cref="InvalidOperationException">The tour didn't reach its end.</exception>
    public static Recording Play(string program, string[] options, string tour, bool hasEffects = true)
    {
        var recording = new Recording();
        var preferences = new Preferences(Path.Combine(recording.folder, "preferences.json"));
        preferences.Set(PreferenceKey.EffectVolume, hasEffects ? 1f : 0f);
        preferences.Save();
        string script = Path.Combine(recording.folder, "tour");
        string settings = Path.Combine(recording.folder, "alsoft.conf");
        File.WriteAllText(script, tour);
        File.WriteAllText(settings, $"""
            drivers = wave
            sample-type = float32
            channels = stereo
            frequency = {Samples.Rate}
            output-limiter = false
            [wave]
            file = {recording.WavePath}
            """);
        string[] arguments =
        [
            program, "--headless", "--draw", "no-pixels", "--real-time", "--data", recording.folder, "--tour", script, .. options,
        ];
        var start = new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        start.Environment["ALSOFT_CONF"] = settings;
        try
        {
            recording.Follow(start);
            return recording;
        }
        catch
        {
            // The caller gets no recording that it could dispose of.
            recording.Dispose();
            throw;
        }
    }

    /// <summary>
    /// The parts in their order, with what was heard in them. The time before the recording began counts as silence. A tour begins with the measure "-", since
    /// nothing tells where its first part begins.
    /// </summary>
    public IEnumerable<(string Name, Wave Heard)> Parts()
    {
        byte[] bytes = File.ReadAllBytes(WavePath);
        double from = 0;
        foreach ((string name, double to) in marks)
        {
            if (name != "-")
            {
                yield return (name, new Wave([ReadChannel(bytes, channel: 0, from, to), ReadChannel(bytes, channel: 1, from, to)], Loops: false, Target: 0));
            }

            from = to;
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>The samples of a channel between two moments, in seconds. Where nothing was recorded they are 0.</summary>
    private static double[] ReadChannel(byte[] recording, int channel, double from, double to)
    {
        var samples = new double[(int)((to - from) * Samples.Rate)];
        int first = (int)(from * Samples.Rate);
        for (int i = 0; i < samples.Length; i++)
        {
            int place = Header + ((first + i) * Frame) + (channel * SampleBytes);
            bool isRecorded = first + i >= 0 && place + SampleBytes <= recording.Length;
            samples[i] = isRecorded ? BitConverter.ToSingle(recording, place) : 0;
        }

        return samples;
    }

    /// <summary>Runs the program to its end, and notes at which moments of the recording its measures come.</summary>
    private void Follow(ProcessStartInfo start)
    {
        using Process process = Process.Start(start)!;
        Task<string> faults = process.StandardError.ReadToEndAsync();
        var times = new List<(string Name, long Time)>();

        // When the recording began, which only the file's length tells.
        long begin = long.MaxValue;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            Output += line + "\n";
            long now = Stopwatch.GetTimestamp();
            if (File.Exists(WavePath))
            {
                // The file grows in step with the clock, but sometimes a block late. Then the recording seems to have begun later than it has, so the earliest
                // of all estimates is the right one.
                double written = (double)(new FileInfo(WavePath).Length - Header) / Frame / Samples.Rate;
                begin = Math.Min(begin, now - (long)(written * Stopwatch.Frequency));
            }

            if (Regex.Match(line, "^measured ([^:]+):") is { Success: true } match)
            {
                times.Add((match.Groups[1].Value, now));
            }
        }

        process.WaitForExit();
        if (process.ExitCode != 0)
        {
            throw new InvalidOperationException(
                string.Create(CultureInfo.InvariantCulture, $"The tour ended with {process.ExitCode}: {faults.Result}"));
        }

        marks.AddRange(times.Select(mark => (mark.Name, (double)(mark.Time - begin) / Stopwatch.Frequency)));
    }
}
