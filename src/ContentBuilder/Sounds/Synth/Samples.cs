using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>
/// What holds for the samples of every sound. Methods that run for each of them are compiled well from the start (<see
/// cref="MethodImplOptions.AggressiveOptimization"/>), since their loops are long and the build is short.
/// </summary>
internal static class Samples
{
    /// <summary>The samples in a second.</summary>
    public const int Rate = 44100;

    /// <summary>What samples are multiplied by to make them louder by so many decibels.</summary>
    public static double Gain(double decibel) => Math.Pow(10, decibel / 20);

    public static double Decibel(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-9));

    /// <summary>
    /// The value, or 0 if no ear hears it any more: processors are many times slower with the tiniest numbers, and echoes leave little else.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static double OrSilence(double value) => Math.Abs(value) < 1e-20 ? 0 : value;
}
