namespace ContentBuilder.Building;

/// <summary>Runs, side by side, the steps whose output isn't kept from an earlier build.</summary>
/// <param name="beforeFirstBuild">Is called before all steps run because no earlier build has kept anything.</param>
internal sealed class StepRunner(Folders folders, IReadOnlyList<IStep> steps, Action? beforeFirstBuild)
{
    private readonly Lock gate = new();

    private string KeptSteps => Path.Combine(folders.Cache, "steps");

    public List<string> StepsRun { get; } = [];

    public List<string> Problems { get; } = [];

    /// <summary>Gives what each step has made, now or in an earlier build, in the order of the steps.</summary>
    /// <param name="keys">A key for each step, which changes with the step's inputs and its code.</param>
    /// <param name="codes">A mark for each step, which changes only with its code.</param>
    public KeptOutput[] Run(string[] keys, string[] codes)
    {
        if (!Directory.Exists(KeptSteps))
        {
            beforeFirstBuild?.Invoke();
        }

        var outputs = new KeptOutput[steps.Count];
        Parallel.For(0, steps.Count, i => outputs[i] = KeptOutput.Open(FileOf(steps[i]), keys[i]) ?? Make(steps[i], keys[i], codes[i]));
        return outputs;
    }

    private KeptOutput Make(IStep step, string key, string code)
    {
        // Without a key it opens whatever the last build has made. What is still the same needn't be made again.
        using KeptOutput? last = KeptOutput.Open(FileOf(step), key: null);
        var output = new Output(last, code);
        try
        {
            step.Make(folders.Root, output);
        }
        catch (Exception fault)
        {
            output.Problem($"{step.Name}: {fault}");
        }

        lock (gate)
        {
            StepsRun.Add(step.Name);
            Problems.AddRange(output.Problems);
        }

        // The file of the last build is about to be replaced.
        last?.Dispose();

        // A step with problems gets no key, so that the next build runs it again and tells them again.
        return KeptOutput.Save(FileOf(step), output.Problems.Count == 0 ? key : "", output);
    }

    /// <summary>The file of the cache that keeps what a step has made.</summary>
    private string FileOf(IStep step) => Path.Combine(KeptSteps, step.Name);
}
