namespace ContentBuilder.Templates;

/// <summary>Where something was written. Inside a shared piece also the lines that bring it in, from the outermost template inwards.</summary>
internal readonly record struct Origin(string File, int Line, params string[] Uses)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>What is wrong with a template.</summary>
internal readonly record struct TemplateFault(Origin Origin, string What)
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

        // Whether the fault is also there without the template that was checked, in one of the pieces that it uses.
        bool IsOfPiece(TemplateFault fault) =>
            Enumerable.Range(1, fault.Origin.Uses.Length).Any(outerUses => byKey.ContainsKey(fault.KeyWithout(outerUses)));

        return byKey.Values.Where(fault => !IsOfPiece(fault)).Select(static fault => fault.InWords());
    }

    private string InWords() => Origin.Uses is [var user, ..]
        ? $"{user}: {What} (This comes from {Origin}.)"
        : $"{Origin}: {What}";

    /// <summary>Tells faults apart, as if the check had begun further inside: without the given number of outermost templates.</summary>
    private string KeyWithout(int outerUses) => $"{string.Join(' ', Origin.Uses[outerUses..])} {Origin}: {What}";
}
