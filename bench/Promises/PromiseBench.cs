using System.Diagnostics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Promises;

/// <summary>
/// Goes over all rows of the tables that promise something for a fight, and prints those that don't keep it ("bench -- promises [WORDS]"). With words it
/// takes only the rows that contain one of them, such as "4015" or "leader".
/// </summary>
internal static class PromiseBench
{
    public static bool Run(string[] words)
    {
        long began = Stopwatch.GetTimestamp();

        // With the blank at its end a row can be named alone: "leader 1001 " or "option 1 ", which isn't "option 10".
        Promise[] promises = [.. All().Where(promise => words.Length == 0 || words.Any($"{promise.Row} ".Contains))];
        string?[] faults = Jobs.Run(promises, Fault);
        foreach ((Promise promise, string? fault) in promises.Zip(faults).Where(static pair => pair.Second != null))
        {
            Console.WriteLine($"{promise.Row}: \"{promise.Text}\" But {fault}.");
        }

        int broken = faults.Count(static fault => fault != null);
        Console.WriteLine($"{promises.Length} promises, {broken} broken, {Stopwatch.GetElapsedTime(began).TotalSeconds:0} s");
        return promises.Length > 0 && broken == 0;
    }

    /// <summary>What is wrong with a promise. One that can't be read or measured is never taken for kept.</summary>
    private static string? Fault(Promise promise)
    {
        try
        {
            return promise.Fault();
        }
        catch (Exception fault) when (fault is FormatException or InvalidOperationException)
        {
            return fault.Message.TrimEnd('.');
        }
    }

    /// <summary>All promises, read from the tables and the English texts.</summary>
    private static Promise[] All()
    {
        using Stage stage = BenchStage.Open();
        new Tov_Language().SetLanguage("English");
        return [.. StageRows.All(), .. SkillRows.All(), .. PassiveRows.All(), .. OptionRows.All(), .. SpeedRows.All(), .. BonusRows.All()];
    }
}
