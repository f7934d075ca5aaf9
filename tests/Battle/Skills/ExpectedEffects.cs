namespace Tests.Battle.Skills;

/// <summary>
/// What conditions and skills must change. The heroes "hero", "friend" and "friend2" fight beside "soldier", and the heroes "foe" to "foe4" beside
/// "foeSoldier". Everybody has attack 100, health 1000, speed 2 and no defence. The hero stands at 0 and the foe at 2, and nobody walks or strikes by itself.
/// </summary>
internal static partial class ExpectedEffects
{
    /// <summary>
    /// What each condition does by itself. Poison, bleeding and burning take 15 health at once and then every half second.
    /// </summary>
    public static readonly Expected[] Conditions =
    [
        new("A stun lasts for its time", Play: "foe gets Fainting for 3 s, wait 2.9 s", Expect: "foe.condition=Fainting, foe.state=Wait"),
        new("A stun ends", Play: "foe gets Fainting for 3 s, wait 3.1 s", Expect: "foe.condition=None, foe.state=Idle"),
        new("A second stun begins when the first ends",
            Play: "foe gets Fainting for 3 s, wait 1 s, foe gets Fainting for 3 s, wait 4.9 s",
            Expect: "foe.condition=Fainting"),
        new("After both stuns, 6 s in all, the unit is free",
            Play: "foe gets Fainting for 3 s, wait 1 s, foe gets Fainting for 3 s, wait 5.1 s",
            Expect: "foe.condition=None"),
        new("A frozen unit stands still", Play: "foe gets Freezing for 1 s, wait 0.9 s", Expect: "foe.condition=Freezing, foe.state=Wait"),
        new("A frozen unit whose shock lasts longer stays still",
            Play: "foe gets Freezing for 1 s, foe gets Shock for 2 s, wait 1.5 s",
            Expect: "foe.condition=Shock, foe.state=Wait"),
        new("It acts again when the shock has ended too",
            Play: "foe gets Freezing for 1 s, foe gets Shock for 2 s, wait 2.1 s",
            Expect: "foe.condition=None, foe.state=Idle"),
        new("A condition without a time stays", Play: "foe gets Silence, wait 20 s", Expect: "foe.condition=Silence"),
        new("A hero doesn't charge while it is silenced",
            SetUp: "hero.maxCool=50",
            Play: "hero gets Silence for 2 s, wait 5 s",
            Expect: "hero.charge=2.95..3.1"),
        new("A unit with Miss does no damage", Play: "foe gets Miss for 5 s, foe hits hero", Expect: "hero.health=1000"),
        new("Poison takes 15 health six times in three seconds", Play: "foe gets Poison for 3 s, wait 4 s", Expect: "foe.health=910"),
        new("Poison that is removed goes on taking health",
            Play: "foe gets Poison for 3 s, foe loses Poison, wait 4 s",
            Expect: "foe.health=910, foe.condition=None"),
        new("Bleeding takes as much as poison", Play: "foe gets Blood for 1 s, wait 2 s", Expect: "foe.health=970"),
        new("Burning takes as much as poison", Play: "foe gets Burn for 1 s, wait 2 s", Expect: "foe.health=970"),
        new("Two poisons take health side by side", Play: "foe gets Poison for 1 s, foe gets Poison for 1 s, wait 0.1 s", Expect: "foe.health=970"),
        new("Poison takes nothing from an invincible hero",
            Play: "foe gets Invincible for 5 s, foe gets Poison for 1 s, wait 2 s",
            Expect: "foe.health=1000"),
        new("An invincible hero takes no damage", Play: "hero gets Invincible for 2 s, foe hits hero", Expect: "hero.health=1000"),
        new("Invincibility ends", Play: "hero gets Invincible for 2 s, wait 2.1 s, foe hits hero", Expect: "hero.health=900"),
        new("The condition Slow by itself changes no number", Play: "foe gets Slow for 2 s, wait 1 s", Expect: "foe.condition=Slow, foe.speed=2"),
        new("A casting hero can't be stunned",
            Play: "foe is casting, foe gets Fainting for 3 s, foe gets Heal for 3 s",
            Expect: "foe.condition=Heal"),
        new("A hero with full resistance never gets the condition",
            SetUp: "foe.resists=Silence:1",
            Play: "foe gets Silence for 3 s, foe gets Miss for 3 s",
            Expect: "foe.condition=Miss"),
        new("A hero with a resistance of 0 always gets it",
            SetUp: "foe.resists=Silence:0",
            Play: "foe gets Silence for 3 s",
            Expect: "foe.condition=Silence"),
        new("A dead hero gets no condition but another life",
            Play: "foe dies, foe gets Poison for 3 s, foe gets revival",
            Expect: "foe.condition=revival"),
        new("A dead unit stays still when its stun ends",
            Play: "foeSoldier gets Fainting for 1 s, wait 0.5 s, foeSoldier dies, wait 0.6 s",
            Expect: "foeSoldier.state=Wait"),
        new("Death ends all conditions", Play: "foe gets Silence for 9 s, foe gets Slow for 9 s, foe dies", Expect: "foe.condition=None"),
    ];

    /// <summary>The cases whose skill isn't one of the game's, so that a template must be made for it.</summary>
    public static Expected[] WithActiveSkill => [.. ActiveSkills, .. Summons];
}
