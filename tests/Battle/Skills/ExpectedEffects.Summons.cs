namespace Tests.Battle.Skills;

/// <summary>
/// Cases for the skills that summon something. A hit takes 100 health. "summons" is how many of them are still on the field at the end.
/// </summary>
internal static partial class ExpectedEffects
{
    public static readonly Expected[] Summons =
    [
        new("A volley hits those who stand below it once",
            Skill: Summon("volley", "placement=points; points=3|9; summonCount=2; placementTime=0.1; skillTimer=0.2; summonWidth=4"),
            SetUp: "foe.x=3, foe2.x=9, foe3.x=15, soldier.x=3",
            Play: "cast, wait 3 s, skill ends",
            Expect: "foe.health=900, foe2.health=900, foe3.health=1000, soldier.health=1000"),
        new("Twelve volleys fall in 4 s, for a tenth of the damage each",
            Skill: Summon("volley", "placement=continuous; summonCount=0; placementTime=0.35; summonTime=4; skillTimer=0.2; summonWidth=40", value: "0.1"),
            Play: "cast, wait 1 s, skill ends, wait 5 s",
            Expect: "foe.health=880"),
        new("A beam hits those who stand in it",
            Skill: Summon("beam", "placement=points; points=3; summonCount=1; placementTime=0.1; summonWidth=4"),
            SetUp: "foe.x=3, foe2.x=9",
            Play: "cast, wait 3 s, skill ends",
            Expect: "foe.health=900, foe2.health=1000"),
        new("A ballista shoots until its 5 s are up, and then it goes",
            Skill: Summon("ballista", "placement=points; points=2; summonCount=1; placementTime=0.8; summonTime=5", effects: "Freezing 1+Knockback 0"),
            SetUp: "foe.x=6",
            Play: "cast, wait 1 s, skill ends, wait 7 s",
            Expect: "foe.health=100..900, summons=0"),
        new("A catapult's stone hits those who stand under it",
            Skill: Summon("catapult", "placement=points; points=3; summonCount=1; placementTime=0.1; skillTimer=0.5; summonWidth=4"),
            SetUp: "foe.x=3, foe2.x=9",
            Play: "cast, wait 3 s, skill ends",
            Expect: "foe.health=900, foe2.health=1000, summons=0"),
        new("Three runners cross the field, and each hits everybody on its way",
            Skill: Summon("runner", "placement=edge; summonCount=3; placementTime=0.4; skillTimer=0.3; summonWidth=2.5"),
            SetUp: "foe.x=3, foe2.x=8, soldier.x=5",
            Play: "cast, wait 1 s, skill ends, wait 8 s",
            Expect: "foe.health=700, foe2.health=700, soldier.health=1000, summons=0"),
        new("The enemy's runners come from the right",
            Skill: Summon("runner", "by=foe; placement=edge; summonCount=1; placementTime=0.4; skillTimer=0.3; summonWidth=2.5"),
            SetUp: "foe.x=8",
            Play: "cast, wait 1 s, skill ends, wait 8 s",
            Expect: "hero.health=900, foe.health=1000, summons=0"),
        new("What a summon slows is quick again when the summon is gone",
            Skill: Summon("volley", "placement=points; points=2; summonCount=1; placementTime=0.1; summonWidth=4", effects: "Slow 2"),
            Play: "cast, wait 6 s, skill ends",
            Expect: "foe.speed=2, foe.pace=1, foe.condition=None"),
    ];

    /// <summary>
    /// A skill that summons something of a kind. The columns say where ("points" in front of the caster), how many ("summonCount"), how soon after each
    /// other ("placementTime"), for how long ("summonTime"), how wide each one hits ("summonWidth"), and for how long a unit is then spared ("skillTimer").
    /// Those at points come a tenth of a second apart, whatever "placementTime" says.
    /// </summary>
    private static string Summon(string kind, string columns, string effects = "Knockback 0", string value = "1") =>
        $"Summon; summon={kind}; value={value}; effects={effects}; {columns}";
}
