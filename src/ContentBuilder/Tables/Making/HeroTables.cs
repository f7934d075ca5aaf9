using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of heroes and bosses: their numbers, skills, friends and lines.</summary>
internal static class HeroTables
{
    /// <summary>When heroes speak, in the order of the sheets.</summary>
    private static readonly string[] Occasions = ["skill", "entrance", "beaten", "lobby"];

    private const int LinesOfAnOccasion = 4;

    /// <summary>How many old friends a hero has. A boss has none, and these places stay empty.</summary>
    private const int PlacesForFriends = 4;

    /// <summary>How many leader skills a hero has. For bosses these places stay empty too.</summary>
    private const int PlacesForLeaderSkills = 2;

    /// <summary>The skill without effect that the design gives to heroes with a single passive one. Screens don't show it.</summary>
    private const int BlankPassive = 2000;

    /// <summary>The conditions in which nobody can cast, by the words of the skills' design.</summary>
    private static readonly string[] Hindrances = ["Fainting", "Shock", "Freezing", "Silence"];

    public static void Make(GameDesign design, GameTables tables)
    {
        foreach (BossRow boss in design.Bosses.Where(static boss => boss.resistances.Length != boss.resistanceChances.Length))
        {
            design.Reader.Problem($"{design.Reader.Place(boss)}: each of the resistances needs one chance");
        }

        // Each table has a row for every hero, and then one for every boss.
        IEnumerable<T> Rows<T>(Func<HeroRow, T> ofHero, Func<BossRow, T> ofBoss)
            where T : class =>
            [.. design.MakeRows(design.Heroes, ofHero), .. design.MakeRows(design.Bosses, ofBoss)];

        tables.Add<CharacterData, CharacterData.Param>(Rows(hero => Hero(design, hero), boss => Boss(design, boss)));
        tables.Add<SkillInfo, SkillInfo.Param>(Rows(hero => Skills(design, hero), Skills));
        tables.Add<ActiveSkillInfo, ActiveSkillInfo.Param>(design.MakeRows(design.ActiveSkills, ActiveSkill));
        tables.Add<relationData, relationData.Param>(Rows(Friends, NoFriends));
        tables.Add<HeroMessage, HeroMessage.Param>([.. Occasions.Select(SheetOf)]);

        IEnumerable<HeroMessage.Param> SheetOf(string occasion) =>
            Rows(hero => Lines(hero.id, hero.voice, occasion), boss => Lines(boss.id, boss.voice, occasion));
    }

    private static CharacterData.Param Hero(GameDesign design, HeroRow hero)
    {
        Role role = design.RoleOf(hero);
        int worth = design.WorthOf(hero);
        CharacterData.Param row = Character(
            design,
            hero.id,
            hero.element,
            hero.gender,
            worth + 1,
            role,
            factors: (Attack: role.attack * hero.attackFactor, Health: role.health * hero.healthFactor, Rarity: design.Rarities[worth].factor));
        row.lead = role.lead;
        row.duel = hero.duel;
        return row;
    }

    private static CharacterData.Param Boss(GameDesign design, BossRow boss) =>
        Character(design, boss.id, boss.element, boss.gender, worth: design.Rarities.Count, boss, factors: (Attack: 1, Health: 1, Rarity: 1));

    /// <param name="worth">The rarity, from 1.</param>
    /// <param name="factors">Factors on what an average hero has.</param>
    private static CharacterData.Param Character(
        GameDesign design,
        int id,
        Element element,
        Gender gender,
        int worth,
        FighterRow fighter,
        (float Attack, float Health, float Rarity) factors) => new()
        {
            Id = id,
            name = $"hero_{id}",
            worth = worth,
            nation = (int)element,
            gender = (int)gender,
            maxLevel = LastLevels(design),
            attack = [.. design.Bands.Select(band => Balance.HeroAttack(factors.Attack, factors.Rarity, band.start))],
            attackPlus = [.. design.Bands.Select(band => Balance.HeroAttack(factors.Attack, factors.Rarity, band.plus))],
            health = [.. design.Bands.Select(band => Balance.HeroHealth(factors.Health, factors.Rarity, band.start))],
            healthPlus = [.. design.Bands.Select(band => Balance.HeroHealth(factors.Health, factors.Rarity, band.plus))],
            defence = [.. design.Bands.Select(band => fighter.defence + band.defence)],

            // Defence grows from band to band, but not with the levels inside a band.
            defencePlus = new float[design.Bands.Count],
            agility = fighter.agility,
            range = fighter.range,
            speed = fighter.speed,
            criticalHit = fighter.criticalHit,
            criticalChance = fighter.criticalChance,
            knockback = fighter.knockback,
            regKnockback = fighter.regKnockback,
            evasion = fighter.evasion,
        };

    private static relationData.Param Friends(HeroRow hero) => new() { heroId = hero.id, count = hero.friends.Length, relationId = hero.friends };

    private static relationData.Param NoFriends(BossRow boss) => new() { heroId = boss.id, relationId = new int[PlacesForFriends] };

    /// <summary>The last level of each band, counted from 1.</summary>
    public static int[] LastLevels(GameDesign design) => [.. design.Bands.Select(static band => band.lastLevel)];

    /// <summary>The ids of a hero's skills. A place without a skill has a 0.</summary>
    private static SkillInfo.Param Skills(GameDesign design, HeroRow hero)
    {
        if (hero is not { leaderSkills.Length: PlacesForLeaderSkills, passives: [var first, var second] })
        {
            design.Reader.Problem($"{design.Reader.Place(hero)}: a hero needs two leader skills and two passive ones ({BlankPassive} for none)");
            return new() { characterId = hero.id };
        }

        return new()
        {
            characterId = hero.id,
            leaderSkillId = hero.leaderSkills,
            passiveSkillId = first,
            passive2SkillId = second == BlankPassive ? 0 : second,
            activeSkill = hero.activeSkill,
        };
    }

    private static SkillInfo.Param Skills(BossRow boss) => new()
    {
        characterId = boss.id,
        leaderSkillId = new int[PlacesForLeaderSkills],
        activeSkill = boss.activeSkill,
    };

    /// <summary>The cool-down is the same in all grades, so that hero screens show what a battle uses.</summary>
    private static ActiveSkillInfo.Param ActiveSkill(ActiveSkillRow skill) => new()
    {
        id = skill.id,
        skillName = $"skill_{skill.id}",
        explain = $"skill_{skill.id}_text",
        coolTime = [.. skill.value.Select(_ => skill.coolDown)],
        value = skill.value,
        hinders = skill.strikes.Append(skill.effects).Any(static strike => Array.Exists(Hindrances, strike.Contains)),
    };

    /// <summary>The keys of the texts that somebody may say on an occasion.</summary>
    private static HeroMessage.Param Lines(int hero, string voice, string occasion) => new()
    {
        heroId = hero,
        message = [.. Enumerable.Range(1, LinesOfAnOccasion).Select(line => $"line_{voice}_{occasion}_{line}")],
    };
}
