using System.Runtime.InteropServices;
using ContentBuilder.Sounds;
using ContentBuilder.Sounds.Synth;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

/// <summary>Plays packed sounds on a sound card that only exists in memory, so that time passes as the tests want it.</summary>
public sealed partial class SoundTests : IDisposable
{
    /// <summary>The samples of each channel in a tenth of a second.</summary>
    private const int Tenth = PackedSound.Rate / 10;

    /// <summary>The tenths of a second in <see cref="Rising"/>, and how much louder each is than the one before.</summary>
    private const int Steps = 20;
    private const double Louder = 0.04;

    private readonly nint device = OpenLoopback(null);
    private readonly SoundCard card;
    private readonly List<string> faults = [];
    private readonly SoundMixer mixer;

    public SoundTests()
    {
        // Two channels of floats at the rate of the sounds, with no limiter.
        const int Channels = 0x1990, Stereo = 0x1501, Type = 0x1991, Float = 0x1406, Frequency = 0x1007, Limiter = 0x199A;
        card = new SoundCard(device, [Channels, Stereo, Type, Float, Frequency, PackedSound.Rate, Limiter, 0, 0]);
        mixer = new SoundMixer((clip, _) => faults.Add(clip.Name));
    }

    public void Dispose()
    {
        mixer.Dispose();
        card.Dispose();
    }

    /// <summary>The tune and the loop are those of the game, as its package has them.</summary>
    [Theory]
    [InlineData("bg12-battle")]
    [InlineData("air-fire")]
    public void A_sound_repeats_without_a_seam(string name)
    {
        string root = Path.GetFullPath("../..", Playing.Content);
        SoundSource source = SoundSource.ReadTunes(root).Concat(SoundSource.ReadEffects(root)).First(sound => sound.Name == name);
        Wave made = source.Render();
        float[] wave = Resampler.Convert(made.Channels[0], Packer.LengthOf(made), loops: true);
        byte[] packed = PackageFile.Load(Path.Combine(Playing.Content, "sound")).Bytes($"sound/{name}")!;
        using var reader = new SoundReader(packed, repeats: true);
        var heard = new short[(wave.Length + Tenth) * reader.Channels];
        reader.Read(heard);

        // What packing has changed in the tenth of a second before the seam and in that after it.
        int start = wave.Length - Tenth;
        double[] original = [.. Enumerable.Range(start, 2 * Tenth).Select(i => (double)wave[i % wave.Length])];
        double[] change = [.. original.Select((value, i) => (heard[(start + i) * reader.Channels] / 32768.0) - value)];
        double[] steps = [.. change.Skip(1).Zip(change, static (next, last) => Math.Abs(next - last))];
        Assert.InRange(Power(change), 0, Power(original) / 10);

        // A cut in the wrong place would click, as a step that stands out from all others.
        Assert.InRange(steps[Tenth - 1], 0, steps.Max() / 2);

        static double Power(double[] values) => values.Sum(static value => value * value);
    }

    [Fact]
    public void A_tune_whose_block_comes_late_waits_and_goes_on_in_step_with_its_drums()
    {
        Play(Rising("tune", 1, 0), Rising("drums", 0, 1));
        mixer.Advance(passed: 0, isHushed: false);

        // Without the mixer it has only the few blocks with which it began.
        List<(int Left, int Right)> heard = Hear(tenths: 8);
        Assert.InRange(heard.Count, 1, 7);
        for (int i = 0; i < 2 * Steps; i++)
        {
            mixer.Advance(passed: 0.1f, isHushed: false);
            heard.AddRange(Hear(tenths: 1));
        }

        Assert.Equal([.. Enumerable.Range(0, heard.Count).Select(static i => ((i % Steps) + 1, (i % Steps) + 1))], heard);
    }

    [Fact]
    public void A_damaged_sound_is_told_once_and_the_others_go_on()
    {
        byte[] damaged = Rising("tune", 1, 1).Read();
        damaged[^1]++;
        for (int i = 0; i < 2; i++)
        {
            Play(new SoundClip("damaged", SoundHead.Read(damaged), () => damaged));
            Play(new SoundClip("missing", SoundHead.Read(damaged), static () => throw new InvalidDataException()));
            mixer.Advance(passed: 0, isHushed: false);
        }

        Play(Rising("whole", 1, 1));
        mixer.Advance(passed: 0, isHushed: false);
        Assert.Equal((1, 1), Hear(tenths: 1).Single());
        Assert.Equal(["damaged", "missing"], faults.Order());
    }

    [Fact]
    public void A_repeating_effect_begins_anew_after_the_card_was_lost()
    {
        Play(Rising("rain", 1));
        mixer.Advance(passed: 0, isHushed: false);
        Assert.NotEmpty(Hear(tenths: 1));

        // A card that is lost stops all its sources. They count from 1.
        StopSource(1);
        Assert.Empty(Hear(tenths: 1));
        mixer.Advance(passed: 0.1f, isHushed: false);
        Assert.NotEmpty(Hear(tenths: 1));
    }

    /// <summary>A sound that is louder in each tenth of a second, so that one hears which of them it is.</summary>
    /// <param name="name">Its name.</param>
    /// <param name="sides">The part of the volume on the left and on the right of a tune. An effect has only one.</param>
    private static SoundClip Rising(string name, params double[] sides)
    {
        int length = Steps * Samples.Rate / 10;
        const int Pitch = 1000;
        double[] tone = [.. Enumerable.Range(0, length)
            .Select(static i => Louder * ((i * 10 / Samples.Rate) + 1) * Math.Sin(2 * Math.PI * Pitch * i / Samples.Rate))];
        var wave = new Wave([.. sides.Select(part => tone.Select(value => part * value).ToArray())], Loops: true, Target: 0);
        byte[] packed = Packer.Pack(wave);
        return new SoundClip(name, SoundHead.Read(packed), () => packed);
    }

    private void Play(SoundClip clip, SoundClip? beside = null) =>
        mixer.Add(new Voice(clip, beside, loop: true, static () => { }) { Volume = 1, BesideVolume = 1 });

    /// <summary>Lets time pass on the card. Gives the step of <see cref="Rising"/> that is heard on each side in each tenth of a second, without silent ones.</summary>
    private List<(int Left, int Right)> Hear(int tenths)
    {
        var heard = new List<(int Left, int Right)>();
        for (int i = 0; i < tenths; i++)
        {
            var samples = new float[2 * Tenth];
            Render(device, samples, Tenth);
            (int Left, int Right) step = (Step(samples, side: 0), Step(samples, side: 1));
            if (step != (0, 0))
            {
                heard.Add(step);
            }
        }

        return heard;

        static int Step(float[] samples, int side)
        {
            // A tone is higher than its effective value by the root of 2.
            double power = Enumerable.Range(0, Tenth).Average(i => Math.Pow(samples[(2 * i) + side], 2));
            return (int)Math.Round(Math.Sqrt(2 * power) / SoundMixer.Headroom / Louder);
        }
    }

    [LibraryImport("openal", EntryPoint = "alcLoopbackOpenDeviceSOFT", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenLoopback(string? name);

    [LibraryImport("openal", EntryPoint = "alcRenderSamplesSOFT")]
    private static partial void Render(nint device, Span<float> samples, int count);

    [LibraryImport("openal", EntryPoint = "alSourceStop")]
    private static partial void StopSource(int source);
}
