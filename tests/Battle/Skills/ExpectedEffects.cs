namespace Tests.Battle.Skills;

/// <summary>One line of the table: who stands where, what happens, and what has changed then. A <see cref="SkillBattle"/> plays it.</summary>
/// <param name="What">What the line is about. A failed test names it.</param>
/// <param name="Skill">
/// The caster's skill: "Single; value=2; strikes=0:4:Knockback 1" with the columns of the game's design, "game; 5001" for a skill of the game, or
/// "2001 0.5" for a passive or leader skill with its value. "by=foe" lets somebody else than "me" cast. It may be empty.
/// </param>
/// <param name="SetUp">The units' numbers at the start, as "me.health=500 foe2.x=9". A unit joins the battle when it is first named.</param>
/// <param name="Play">
/// What happens, one after the other. "add:foe:Poison:3 4" poisons foe for three seconds, and then lets four seconds pass. <see cref="SkillBattle.Do"/> has
/// all the words.
/// </param>
/// <param name="Expect">The units' numbers at the end, as "foe.health=910 me.charge=2.95..3.1", or with "foe.has=Fainting" their conditions.</param>
public sealed record Expected(string What, string Skill, string SetUp, string Play, string Expect);

/// <summary>
/// What skills, conditions and buffs must change. Heroes are me, friend, friend2, foe to foe4; mate and enemy are soldiers. Everybody has attack 100,
/// health 1000, speed 2, agility 1000 (so nobody strikes by itself) and no defence; me stands at 0, foe at 2. Nobody moves unless a hit moves it. Poison,
/// bleeding and burning take 15 health twice a second, and Slow makes a unit walk at two thirds of its speed and its clips run at two thirds of their pace.
/// </summary>
internal static partial class ExpectedEffects
{
    public static readonly Expected[] Conditions =
    [
        new("A stun lasts for its time", "", "", "add:foe:Fainting:3 2.9", "foe.has=Fainting foe.state=Wait"),
        new("A stun ends", "", "", "add:foe:Fainting:3 3.1", "foe.has=None foe.state=Idle"),
        new("A second stun makes the first longer", "", "", "add:foe:Fainting:3 1 add:foe:Fainting:3 4.9", "foe.has=Fainting"),
        new("The longer stun ends too", "", "", "add:foe:Fainting:3 1 add:foe:Fainting:3 5.1", "foe.has=None"),
        new("A frozen unit stands still", "", "", "add:foe:Freezing:1 0.9", "foe.has=Freezing foe.state=Wait"),
        new("A frozen unit whose shock lasts longer stays still", "", "", "add:foe:Freezing:1 add:foe:Shock:2 1.5", "foe.has=Shock foe.state=Wait"),
        new("It acts again when the shock has ended too", "", "", "add:foe:Freezing:1 add:foe:Shock:2 2.1", "foe.has=None foe.state=Idle"),
        new("A condition without a time stays", "", "", "add:foe:Silence:0 20", "foe.has=Silence"),
        new("Silence holds a hero's charge", "", "me.maxCool=50", "add:me:Silence:2 5", "me.charge=2.95..3.1"),
        new("A unit with Miss does no damage", "", "", "add:foe:Miss:5 hit:me", "me.health=1000"),
        new("Poison takes 15 health six times in three seconds", "", "", "add:foe:Poison:3 4", "foe.health=910"),
        new("Poison that is removed goes on taking health", "", "", "add:foe:Poison:3 remove:foe:Poison 4", "foe.health=910 foe.has=None"),
        new("Bleeding does the same", "", "", "add:foe:Blood:1 2", "foe.health=970"),
        new("Burning does the same", "", "", "add:foe:Burn:1 2", "foe.health=970"),
        new("Two poisons take health side by side", "", "", "add:foe:Poison:1 add:foe:Poison:1 0.1", "foe.health=970"),
        new("Poison takes nothing from an invincible hero", "", "", "add:foe:Invincible:5 add:foe:Poison:1 2", "foe.health=1000"),
        new("An invincible hero takes no damage", "", "", "add:me:Invincible:2 hit:me", "me.health=1000"),
        new("Invincibility ends", "", "", "add:me:Invincible:2 2.1 hit:me", "me.health=900"),
        new("The condition Slow by itself changes no number", "", "", "add:foe:Slow:2 1", "foe.has=Slow foe.speed=2"),
        new("A casting hero can't be stunned", "", "", "casting:foe add:foe:Fainting:3 add:foe:Heal:3", "foe.has=Heal"),
        new("A hero with full resistance never gets the condition", "", "foe.resists=Silence:1", "add:foe:Silence:3 add:foe:Miss:3", "foe.has=Miss"),
        new("A hero with a resistance of 0 always gets it", "", "foe.resists=Silence:0", "add:foe:Silence:3", "foe.has=Silence"),
        new("A dead hero gets no condition but another life", "", "", "kill:foe add:foe:Poison:3 add:foe:revival:0", "foe.has=revival"),
        new("A dead unit stays still when its stun ends", "", "", "add:enemy:Fainting:1 0.5 kill:enemy 0.6", "enemy.state=Wait"),
        new("Death ends all conditions", "", "", "add:foe:Silence:9 add:foe:Slow:9 kill:foe", "foe.has=None"),
    ];

    public static readonly Expected[] ActiveSkills =
    [
        // An area in front of the caster, written as "start:length:effect push".
        new("A strike hits those who stand inside its area",
            "Single; value=2; strikes=1:3:Knockback 0",
            "foe.x=1 foe2.x=1.1 foe3.x=3.9 foe4.x=4", "cast strike:0", "foe.health=1000 foe2.health=800 foe3.health=800 foe4.health=1000"),
        new("An enemy's area lies to its left",
            "Single; by=foe; value=2; strikes=1:3:Knockback 0",
            "foe.x=10 me.x=9 friend.x=6.1 friend2.x=6 mate.x=8", "cast strike:0", "me.health=1000 friend.health=800 friend2.health=1000 mate.health=800"),
        new("An area may lie behind the caster",
            "Single; value=2; strikes=-3:2.5:Knockback 0",
            "foe.x=-2 foe2.x=1", "cast strike:0", "foe.health=800 foe2.health=1000"),
        new("Each strike has its own area and effects",
            "Single; value=1; strikes=0:3:Knockback 0|3:3:Silence 2",
            "foe.x=2 foe2.x=5", "cast strike:0 strike:1", "foe.health=900 foe.has=None foe2.health=1000 foe2.has=Silence"),
        new("Only a strike brings effects", "Single; value=2; strikes=0:4:Knockback 0", "", "cast 1", "foe.health=1000"),
        new("An event of the clip hits those of the last strike once more",
            "Single; value=2; strikes=0:4:Knockback 0",
            "", "cast strike:0 event:Knockback", "foe.health=600"),

        // Hits. The caster's attack × the skill's value × the bonus is 200 × 1.5 × 1.2 = 360.
        new("A knock-back does damage and pushes",
            "Single; value=1.5; strikes=0:4:Knockback 1",
            "me.attack=200 me.addSkillDamage=0.2", "cast strike:0 1", "foe.health=640 foe.x=2.65..3.1"),
        new("A unit is thrown into the air",
            "Single; value=1.5; strikes=0:4:Airbone 7",
            "me.attack=200 me.addSkillDamage=0.2", "cast strike:0 0.1", "foe.health=640 foe.y=0.5..4"),
        new("It comes down where it stood", "Single; value=1; strikes=0:4:Airbone 7", "", "cast strike:0 2", "foe.y=0 foe.x=2"),
        new("A unit flies back in an arc",
            "Single; value=1.5; strikes=0:4:Flying 3",
            "me.attack=200 me.addSkillDamage=0.2", "cast strike:0 2", "foe.health=640 foe.x=5..20 foe.y=0"),
        new("A unit is pulled near, without the bonus on skills",
            "Single; value=1.5; strikes=1:9:Pull 5",
            "me.attack=200 me.addSkillDamage=0.2 foe.x=8", "cast strike:0 1", "foe.health=700 foe.x=2.2..4.2"),
        new("Skills don't harm an invincible hero",
            "Single; value=2; strikes=0:4:Flying 3",
            "", "add:foe:Invincible:3 cast strike:0 1", "foe.health=1000 foe.x=2"),
        new("Nobody dodges a skill", "Single; value=2; strikes=0:4:Knockback 0", "foe.evasion=1", "cast strike:0", "foe.health=800"),
        new("Defence takes its part off the damage of skills",
            "Single; value=2; strikes=0:4:Knockback 0",
            "foe.defence=0.25", "cast strike:0", "foe.health=850"),

        // Conditions with their seconds.
        new("Stun", "Single; strikes=0:4:Fainting 2", "enemy.x=3", "cast strike:0 1.9", "foe.has=Fainting enemy.has=Fainting"),
        new("Freeze", "Single; strikes=0:4:Freezing 2", "", "cast strike:0 1.9", "foe.has=Freezing"),
        new("Shock", "Single; strikes=0:4:Shock 2", "", "cast strike:0 1.9", "foe.has=Shock"),
        new("Silence, for heroes alone", "Single; strikes=0:4:Silence 2", "enemy.x=3", "cast strike:0 1.9", "foe.has=Silence enemy.has=None"),
        new("Miss", "Single; strikes=0:4:Miss 2", "", "cast strike:0 1.9", "foe.has=Miss"),
        new("Poison", "Single; strikes=0:4:Poison 2", "", "cast strike:0 3", "foe.health=940 foe.has=None"),
        new("Bleeding", "Single; strikes=0:4:Blood 2", "", "cast strike:0 3", "foe.health=940 foe.has=None"),
        new("Slow", "Single; strikes=0:4:Slow 2", "", "cast strike:0 1.9", "foe.speed=1.333 foe.pace=0.667 foe.has=Slow"),
        new("Slow ends", "Single; strikes=0:4:Slow 2", "", "cast strike:0 2.1", "foe.speed=2 foe.pace=1 foe.has=None"),
        new("Slowed twice, quick again in the end",
            "Single; strikes=0:4:Slow 2|0:4:Slow 2",
            "", "cast strike:0 1 strike:1 5", "foe.speed=2 foe.pace=1 foe.has=None"),
        new("A hit and a condition at once",
            "Single; value=2; strikes=0:4:Knockback 0+Silence 2",
            "", "cast strike:0", "foe.health=800 foe.has=Silence"),
        new("Healing and invincibility don't work on single units",
            "Single; value=2; strikes=0:4:Heal 3+Invincible 0",
            "foe.health=500", "cast strike:0 2", "foe.health=500 foe.has=None"),

        // The whole side. Healing is in percent of the full health.
        new("Heals every half second",
            "Total; side=own; value=5; effects=Heal 2",
            "me.health=500 friend.health=900 mate.health=100 foe.health=500", "cast 3", "me.health=700 friend.health=1000 mate.health=300 foe.health=500 me.has=None"),
        new("Healing of no time heals nothing", "Total; side=own; value=5; effects=Heal 0", "me.health=500", "cast 1", "me.health=500 me.has=None"),
        new("The dead aren't healed",
            "Total; side=own; value=5; effects=Heal 2",
            "", "cast kill:friend 1", "friend.dead=1 friend.health=-9999999..0"),
        new("A whole side is invincible for the value in seconds",
            "Total; side=own; value=2; effects=Invincible 0",
            "friend.x=-1", "cast 1.9 hit:me hit:friend", "me.health=1000 friend.health=1000"),
        new("The invincibility of a side ends", "Total; side=own; value=2; effects=Invincible 0", "", "cast 2.1 hit:me", "me.health=900"),
        new("A side is healed and invincible at once",
            "Total; side=own; value=2; effects=Heal 2+Invincible 0",
            "me.health=500", "cast 1.9 hit:me", "me.health=580"),
        new("Conditions and hits don't act on whole sides",
            "Total; value=2; effects=Fainting 3+Knockback 1",
            "", "cast 1", "foe.health=1000 foe.has=None"),

        // Shots.
        new("A shot at once and after each delay, until the end",
            "Range; value=0.5; effects=Knockback 0; projectile=bullet; delay=0.5",
            "foe.x=4", "cast 1.2 end 3", "foe.health=850"),
        new("A shot brings all effects",
            "Range; value=1; effects=Knockback 0+Silence 9; projectile=bullet; delay=5",
            "foe.x=4", "cast 2 end", "foe.health=900 foe.has=Silence"),
        new("A bullet stops at the first",
            "Range; value=1; effects=Knockback 0; projectile=bullet; delay=5",
            "foe.x=4 foe2.x=7", "cast 2 end", "foe.health=900 foe2.health=1000"),
        new("A whirl runs through all",
            "Range; value=1; effects=Knockback 0; projectile=whirl; delay=5",
            "foe.x=4 foe2.x=7 mate.x=5", "cast 2 end", "foe.health=900 foe2.health=900 mate.health=1000"),
        new("The enemy shoots to the left",
            "Range; by=foe; value=1; effects=Knockback 0; projectile=whirl; delay=5",
            "foe.x=10 me.x=5 enemy.x=7", "cast 2 end", "me.health=900 enemy.health=1000"),

        // Another model, with factors on the hero's numbers.
        new("A changed hero has another look and other numbers",
            "Transform; side=own; value=2; transform=attack 1.5|agility 0.5|speed 2",
            "", "cast 1.9", "me.attack=150 me.agility=500 me.speed=4 me.looks=other"),
        new("Afterwards it is itself again, with the health from before",
            "Transform; side=own; value=2; transform=attack 1.5|agility 0.5|speed 2",
            "me.health=800", "cast 1 hit:me 1.1", "me.attack=100 me.agility=1000 me.speed=2 me.looks=own me.health=800"),
        new("A stunned hero turns back, and stays stunned",
            "Transform; side=own; value=2; transform=attack 1.5",
            "", "cast 1 add:me:Fainting:3 1.5", "me.looks=own me.state=Wait"),
        new("A transformation waits for a cast that has begun",
            "Transform; side=own; value=2; transform=attack 1.5",
            "", "cast 1 casting:me 1.5", "me.looks=other"),
        // A potion doubles speed and pace for its seconds, and a flag adds a fifth to the attack.
        new("What ends during a transformation stays ended",
            "Transform; side=own; value=2; transform=attack 1.5|agility 0.5|speed 2",
            "", "potion:1 flag:on cast 1 flag:off 1.1", "me.attack=100 me.speed=2 me.pace=1"),
        new("What begins during a transformation outlasts it",
            "Transform; side=own; value=2; transform=attack 1.5|agility 0.5|speed 2",
            "", "cast 1 potion:2 flag:on 1.1", "me.attack=120 me.speed=4 me.pace=2"),
    ];

    public static readonly Expected[] Summons =
    [
        new("A volley hits those who stand below it once",
            "Summon; value=1; effects=Knockback 0; summon=volley; placement=points; summonCount=2; placementTime=0.1; skillTimer=0.2; summonWidth=4; points=3|9",
            "foe.x=3 foe2.x=9 foe3.x=15 mate.x=3", "cast 3 end", "foe.health=900 foe2.health=900 foe3.health=1000 mate.health=1000"),
        new("Volleys fall on as long as they should",
            "Summon; value=0.1; effects=Knockback 0; summon=volley; placement=continuous; summonCount=0; placementTime=0.35; summonTime=4; skillTimer=0.2; summonWidth=40",
            "", "cast 1 end 5", "foe.health=800..930"),
        new("A beam hits those who stand in it",
            "Summon; value=1; effects=Knockback 0; summon=beam; placement=points; summonCount=1; placementTime=0.1; summonWidth=4; points=3",
            "foe.x=3 foe2.x=9", "cast 3 end", "foe.health=900 foe2.health=1000"),
        new("A ballista shoots until its time is up",
            "Summon; value=1; effects=Freezing 1+Knockback 0; summon=ballista; placement=points; summonCount=1; placementTime=0.8; summonTime=5; points=2",
            "foe.x=6", "cast 1 end 7", "foe.health=100..900 left=0"),
        new("A catapult's stone hits those who stand under it",
            "Summon; value=1; effects=Knockback 0; summon=catapult; placement=points; summonCount=1; placementTime=0.1; skillTimer=0.5; summonWidth=4; points=3",
            "foe.x=3 foe2.x=9", "cast 3 end", "foe.health=900 foe2.health=1000 left=0"),
        new("Runners cross the field and hit everybody on their way",
            "Summon; value=1; effects=Knockback 0; summon=runner; placement=edge; summonCount=3; placementTime=0.4; skillTimer=0.3; summonWidth=2.5",
            "foe.x=3 foe2.x=8 mate.x=5", "cast 1 end 8", "foe.health=700 foe2.health=700 mate.health=1000 left=0"),
        new("The enemy's runners come from the right",
            "Summon; by=foe; value=1; effects=Knockback 0; summon=runner; placement=edge; summonCount=1; placementTime=0.4; skillTimer=0.3; summonWidth=2.5",
            "foe.x=8", "cast 1 end 8", "me.health=900 foe.health=1000 left=0"),
        new("What a summon slows is quick again when the summon is gone",
            "Summon; value=1; effects=Slow 2; summon=volley; placement=points; summonCount=1; placementTime=0.1; summonWidth=4; points=2",
            "", "cast 6 end", "foe.speed=2 foe.pace=1 foe.has=None"),
    ];

    /// <summary>The lines whose skill isn't one of the game's, so that a template must be made for it.</summary>
    public static Expected[] WithActiveSkill => [.. ActiveSkills, .. Summons];
}
