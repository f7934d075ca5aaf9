using ContentBuilder.Building;
using ContentBuilder.Sounds.Synth;

namespace ContentBuilder.Sounds;

/// <summary>
/// Renders every effect and tune, looks for faults, and puts the sound into the package "sound". What hasn't changed is taken from the last build.
/// </summary>
public sealed class SoundStep : IStep
{
    /// <summary>How many decibels a sound may be louder or softer than its group wants, and the highest peak.</summary>
    private const double LoudnessRoom = 1.5, HighestPeak = -1;

    /// <summary>
    /// How far a wave's middle may lie from silence, as a part of the loudest value; and the largest jump from a loop's end to its beginning, as a multiple
    /// of the usual step between two samples.
    /// </summary>
    private const double MostOffset = 0.002, MostAtSeam = 8;

    public string Name => "sounds";

    public IEnumerable<string> Inputs => [SoundSource.Folder];

    public void Make(string root, Output output)
    {
        SoundSource[] sounds;
        try
        {
            // The tunes take longest, so they start first.
            sounds = [.. SoundSource.ReadTunes(root), .. SoundSource.ReadEffects(root)];
        }
        catch (InvalidDataException fault)
        {
            output.Problem(fault.Message);
            return;
        }

        Parallel.ForEach(sounds, sound => output.Add("sound", $"sound/{sound.Name}", sound.Text, () => Make(sound, output)));
    }

    /// <summary>Renders and packs a sound. If something is wrong with it, the output gets the problems, and the result is null.</summary>
    private static byte[]? Make(SoundSource sound, Output output)
    {
        try
        {
            Wave wave = sound.Render();
            string[] faults = [.. Fault(wave) is { } fault ? [$"'{sound.Name}' {fault}"] : (string[])[], .. WrongNotes(sound)];
            Array.ForEach(faults, text => output.Problem($"{sound.WrittenIn}(1): {text}"));
            return faults.Length == 0 ? Packer.Pack(wave) : null;
        }
        catch (Exception fault)
        {
            // A wrong value in a sound's text can fail anywhere in the synthesis. The file and the name lead to it, and the other sounds are made all the same.
            output.Problem($"{sound.WrittenIn}(1): '{sound.Name}' can't be rendered: {fault.Message}");
            return null;
        }
    }

    /// <summary>What is wrong with a sound, or null: it is too loud or too soft, lies beside the middle, or clicks where it begins anew.</summary>
    private static string? Fault(Wave wave)
    {
        // Tunes, which are in stereo, and endless sounds are measured as a whole, and a short effect at its loudest moment.
        double loud = wave.Loops || wave.Channels.Length == 2 ? Meter.Loudness(wave) : Meter.ShortLoudness(wave);
        return Math.Abs(loud - wave.Target) > LoudnessRoom ? $"is {loud:0.0} dB loud instead of {wave.Target:0.0}"
            : Meter.Peak(wave) > HighestPeak ? $"has peaks above {HighestPeak} dB"
            : Meter.Offset(wave) > MostOffset ? "has an offset"
            : wave.Loops && Meter.Seam(wave) > MostAtSeam ? "clicks at its seam"
            : null;
    }

    /// <summary>What is wrong with a tune's notes. An effect has none.</summary>
    private static IEnumerable<string> WrongNotes(SoundSource sound) =>
        sound.Tune is { } tune ? new ScoreCheck(tune.Score, new Arranger(tune.Score, tune.Themes).Read()).Remarks() : [];
}
