using ContentBuilder.Tables.Design;

namespace Tests.Battle.Skills;

/// <summary>
/// A line for every active skill of the game: it does something to a unit near the caster, and leaves nothing behind. The caster is "me", the others are
/// "foe" and "friend", and <see cref="Expected"/> explains the texts.
/// </summary>
internal static partial class ExpectedEffects
{
    public static readonly Expected[] Designs = [.. SkillContent.Designs.Select(static row => row.side == "enemy" ? Attack(row) : Help(row))];

    /// <summary>An attack does some damage. Twelve seconds after its end, conditions and summons are gone too.</summary>
    private static Expected Attack(ActiveSkillRow row)
    {
        string blows = row.shape switch
        {
            "Single" => string.Concat(row.strikes.Select(static (_, i) => $"strike:{i} 0.3 ")),
            "Range" => FormattableString.Invariant($"{row.shots * row.delay} "),
            _ => "1 ",
        };

        // The foe is hurt but alive. It has no condition, walks and moves as fast as at first, and no summon is left on the field.
        const string Hurt = "foe.health=1..8999", Free = "foe.has=None foe.speed=2 foe.pace=1", NoSummons = "left=0";
        return Line(row, "foe.x=3 foe.full=9000 foe.health=9000", $"cast {blows}end 12", $"{Hurt} {Free} {NoSummons}");
    }

    /// <summary>A help heals a friend, saves it from a hit, or gives the caster another model with more attack.</summary>
    private static Expected Help(ActiveSkillRow row)
    {
        if (row.shape == "Transform")
        {
            // The attack is 100 before.
            return Line(row, "", "cast 1", "me.looks=other me.attack=110..200");
        }

        // A full health is 1000. Whoever is to be healed has lost half of it, and whoever is made invincible is hit right after the cast.
        (string before, string after) = row.effects.Contains("Heal") ? ("500", "510..1000") : ("1000", "1000");
        string play = row.effects.Contains("Invincible") ? "cast 0.2 hit:friend 12" : "cast 12";
        return Line(row, $"friend.health={before}", play, $"friend.health={after} friend.has=None");
    }

    private static Expected Line(ActiveSkillRow row, string setUp, string play, string expect) => new($"{row.id}", $"game; {row.id}", setUp, play, expect);
}
