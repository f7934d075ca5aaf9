namespace ContentBuilder.Puppets.Kit;

/// <summary>Finds missing pieces and colours, ids that two looks share, and clips whose events are missing, late or out of order.</summary>
public static class KitCheck
{
    /// <summary>
    /// The events that lead through an action. Each kind of clip has its own, and all others may stand anywhere. Of a skill only the strikes are written:
    /// <see cref="SkillTiming"/> adds the rest.
    /// </summary>
    private static readonly string[] AwaitedEvents = ["AttackStrike", "AttackEnd", "SkillCasting", "SkillStart", "SkillStrike", "SkillEnd", "DieEnd"];

    public static IEnumerable<string> Faults(PuppetKit kit) => LookFaults(kit).Concat(kit.Clips.All.SelectMany(EventFaults));

    private static IEnumerable<string> LookFaults(PuppetKit kit)
    {
        foreach (IGrouping<int, Look> twice in kit.Looks.GroupBy(static look => look.Id).Where(static group => group.Count() > 1))
        {
            yield return $"{twice.Key}: used by {twice.Count()} looks";
        }

        foreach (Look look in kit.Looks)
        {
            foreach (string name in look.Pieces.Values.SelectMany(static pieces => pieces))
            {
                if (!kit.Pieces.TryGetValue(name, out Piece? piece))
                {
                    yield return $"{look.Id}: no piece {name}";
                }
                else if (piece.Colours.FirstOrDefault(colour => !look.Colours.ContainsKey(colour)) is { } missing)
                {
                    yield return $"{look.Id}: {name} asks for the colour {missing}";
                }
            }
        }
    }

    private static IEnumerable<string> EventFaults(Clip clip)
    {
        string[] names = [.. clip.Events.Select(static e => e.Name).Where(AwaitedEvents.Contains)];
        bool isRight = clip.Name.Split('.')[0] switch
        {
            "attack1" or "attack2" => names is ["AttackStrike", "AttackEnd"],
            "die" => names is ["DieEnd"],
            "skill" => names.Length > 0 && names.All(static name => name == "SkillStrike"),
            _ => true,
        };
        if (!isRight)
        {
            yield return $"{clip.Name}: events {string.Join(", ", names)}";
        }

        if (clip.Events.Zip(clip.Events.Skip(1)).Any(static pair => pair.First.Time > pair.Second.Time))
        {
            yield return $"{clip.Name}: events out of order";
        }

        if (clip.Events.Any(e => e.Time > clip.Length))
        {
            yield return $"{clip.Name}: an event after the end";
        }

        // What comes before and after the strikes is stretched to the skill's timing, so neither may be empty.
        if (clip.Events.Any(e => e.Name == "SkillStrike" && (e.Time <= 0 || e.Time >= clip.Length)))
        {
            yield return $"{clip.Name}: a strike at the very beginning or end";
        }
    }
}
