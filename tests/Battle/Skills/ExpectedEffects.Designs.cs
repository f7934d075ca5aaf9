using ContentBuilder.Tables.Design;

namespace Tests.Battle.Skills;

/// <summary>
/// A case for every active skill of the game: it does something to a unit near the caster, and leaves nothing behind. What it does to whom in detail is
/// tested with the skills of <see cref="ActiveSkills"/> and <see cref="Summons"/>.
/// </summary>
internal static partial class ExpectedEffects
{
    public static readonly Expected[] Designs = [.. SkillContent.Designs.Select(static skill => skill.side == "enemy" ? Attack(skill) : Help(skill))];

    /// <summary>An attack does some damage. Twelve seconds after its end, the foe lives, walks as before, and no summon is left on the field.</summary>
    private static Expected Attack(ActiveSkillRow skill)
    {
        string blows = skill.shape switch
        {
            "Single" => string.Join(", ", skill.strikes.Select(static (_, i) => $"strike {i}, wait 0.3 s")),
            "Range" => FormattableString.Invariant($"wait {skill.shots * skill.delay} s"),
            _ => "wait 1 s",
        };
        return new Expected(
            $"{skill.id}",
            Skill: $"game; {skill.id}",
            SetUp: "foe.x=3, foe.fullHealth=9000, foe.health=9000",
            Play: $"cast, {blows}, skill ends, wait 12 s",
            Expect: "foe.health=1..8999, foe.condition=None, foe.speed=2, foe.pace=1, summons=0");
    }

    /// <summary>A help gives the caster another model with more attack, saves a friend from a hit, or heals it.</summary>
    private static Expected Help(ActiveSkillRow skill)
    {
        var help = new Expected($"{skill.id}", Skill: $"game; {skill.id}");
        if (skill.shape == "Transform")
        {
            return help with { Play = "cast, wait 1 s", Expect = "hero.looks=other, hero.attack=110..200" };
        }

        // The friend is hit unless the skill only heals. So a skill that does neither fails, and needs a case of its own.
        bool heals = skill.effects.Contains("Heal");
        bool onlyHeals = heals && !skill.effects.Contains("Invincible");
        return help with
        {
            SetUp = heals ? "friend.health=500" : "friend.health=1000",
            Play = onlyHeals ? "cast, wait 12 s" : "cast, wait 0.2 s, foe hits friend, wait 12 s",
            Expect = heals ? "friend.health=510..1000, friend.condition=None" : "friend.health=1000, friend.condition=None",
        };
    }
}
