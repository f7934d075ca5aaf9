namespace ContentBuilder.Templates;

/// <summary>Where something was written. Inside a shared piece also the lines that bring it in, from the outermost template inwards.</summary>
internal readonly record struct SourcePlace(string File, int Line, params string[] Uses)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>What is wrong with a template.</summary>
internal readonly record struct TemplateFault(SourcePlace Origin, string What)
{
    /// <summary>
    /// The faults in words. Each template is checked by itself and again in every template that uses it, so a shared piece's own fault is found many times.
    /// It is told only once, for the piece. A fault that only some uses of the piece have is told for each of them.
    /// </summary>
    public static IEnumerable<string> Tell(IEnumerable<TemplateFault> faults)
    {
        Dictionary<string, TemplateFault> byKey = [];
        foreach (TemplateFault fault in faults)
        {
            byKey.TryAdd(fault.KeyWithout(outerUses: 0), fault);
        }

        // The check of a piece by itself finds the same fault, but doesn't know the templates that use the piece. So its key lacks their uses.
        bool IsOfPiece(TemplateFault fault) =>
            Enumerable.Range(1, fault.Origin.Uses.Length).Any(outerUses => byKey.ContainsKey(fault.KeyWithout(outerUses)));

        return byKey.Values.Where(fault => !IsOfPiece(fault)).Select(static fault => fault.InWords());
    }

    private string InWords() => Origin.Uses is [var user, ..]
        ? $"{user}: {What} (This comes from {Origin}.)"
        : $"{Origin}: {What}";

    /// <summary>Tells faults apart by their words and places. It leaves out the given number of uses, from the outermost one on.</summary>
    private string KeyWithout(int outerUses) => $"{string.Join(' ', Origin.Uses[outerUses..])} {Origin}: {What}";
}
