using System.Xml.Linq;
using ContentBuilder.Puppets.Kit;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using ContentBuilder.Tables.Making;
using Hollin.TovRPG;

namespace ContentBuilder.Puppets;

/// <summary>What the tables say about a unit, in the form of its template: the numbers that it fights with, and its skills.</summary>
internal sealed class UnitNumbers
{
    private readonly GameDesign design;

    /// <summary>The rows of heroes and bosses, by id.</summary>
    private readonly Dictionary<int, CharacterData.Param> heroes;

    public UnitNumbers(string root)
    {
        // What is wrong with the tables themselves is told by their own step.
        design = new GameDesign(new RowReader(root, static _ => { }));
        var tables = new GameTables();
        HeroTables.Make(design, tables);
        heroes = tables.Get<CharacterData>().sheets[0].list.ToDictionary(static row => row.Id);
    }

    /// <summary>Complaints about everybody whom the tables let fight, but whom nobody has drawn.</summary>
    public IEnumerable<string> MissingLooks(IEnumerable<Look> looks)
    {
        HashSet<int> drawn = [.. looks.Select(static look => look.Id)];
        (object Row, int Id)[] fighters =
        [
            .. design.Heroes.Select(static row => (row, row.id)),
            .. design.Bosses.Select(static row => (row, row.id)),
            .. design.Soldiers.Select(static row => (row, row.id)),
        ];
        return fighters
            .Where(fighter => !drawn.Contains(fighter.Id))
            .Select(fighter => $"{design.Reader.Place(fighter.Row)}: {fighter.Id} fights, but has no look");
    }

    /// <summary>The component that names a unit and its numbers.</summary>
    public XElement Unit(Look look, float height) => heroes.TryGetValue(look.Id, out CharacterData.Param? hero) ? Hero(hero, look, height)
        : SoldierOf(look) is { } soldier ? Soldier(soldier, look, height)
        : throw new InvalidDataException($"{look.Id} fights, but no table knows it");

    /// <summary>The soldier's row, or null for everybody else.</summary>
    public SoldierRow? SoldierOf(Look look) => design.Soldiers.Find(row => row.id == look.Id);

    /// <inheritdoc cref="RowReader.Place"/>
    public string Place(object row) => design.Reader.Place(row);

    /// <summary>When the active skill strikes. Whoever has none gets the plain timing.</summary>
    public SkillTiming TimingOfSkill(Look look) =>
        design.ActiveSkills.Find(row => row.id == SkillsOf(look).FirstOrDefault()) is { } skill ? SkillTiming.Of(skill) : SkillTiming.Plain;

    /// <summary>The slots: the active skill, two for a leader, two passives.</summary>
    public XElement Slots(Look look) => new("skills", SkillsOf(look).Zip(
        [Tov_SkillType.ActiveSkill, Tov_SkillType.LeaderSkill, Tov_SkillType.LeaderSkill, Tov_SkillType.PassiveSkill, Tov_SkillType.Passive2Skill],
        static (id, type) => new XElement("slot", new XAttribute("type", type), new XAttribute("skillId", id))));

    /// <summary>Whether a hero or a boss fights from afar; the reach says so.</summary>
    public bool Shoots(Look look) => heroes.TryGetValue(look.Id, out CharacterData.Param? hero) && hero.range > SquadRules.CloseRange;

    /// <summary>The element, which the tables call a nation: "fire", "light", "water" or "dark".</summary>
    public string Element(Look look) => $"{(Element)heroes[look.Id].nation}".ToLowerInvariant();

    /// <summary>The ids of the skills in the order of the slots.</summary>
    private int[] SkillsOf(Look look)
    {
        if (design.Heroes.Find(row => row.id == look.Id) is { } hero)
        {
            return [hero.activeSkill, .. hero.leaderSkills, .. hero.passives];
        }

        return design.Bosses.Find(row => row.id == look.Id) is { } boss ? [boss.activeSkill, 0, 0, 0, 0] : [];
    }

    private static XElement Hero(CharacterData.Param hero, Look look, float height) => new("Tov_Unit",
        new XAttribute("id", hero.Id),
        new XAttribute("unitName", look.Name),
        new XAttribute("unitType", Tov_UnitType.HERO),
        new XAttribute("unitClass", look.Weapon switch
        {
            "bow" => Tov_Class.BOW,
            "staff" or "fan" => Tov_Class.MAGE,
            "twin" => Tov_Class.THIEF,
            _ => Tov_Class.WARRIOR,
        }),
        new XAttribute("nation", (Tov_Nation)hero.nation),
        new XAttribute("worth", hero.worth),
        new XAttribute("gender", (Tov_Gender)hero.gender),
        Number("height", height),
        new XElement("status",
            Number("attack", hero.attack[0]),
            Number("health", hero.health[0]),
            Number("defence", hero.defence[0]),
            Number("agility", hero.agility),
            Number("range", hero.range),
            Number("speed", hero.speed),
            Number("knockBack", hero.knockback),
            Number("regKnockBack", hero.regKnockback),
            Number("criticalHit", hero.criticalHit),
            Number("criticalChance", hero.criticalChance),
            Number("evasion", hero.evasion)),
        new XElement("upgradeStatus", hero.maxLevel.Select((last, band) => new XElement("band",
            new XAttribute("maxLevel", last),
            Number("attack", hero.attack[band]),
            Number("health", hero.health[band]),
            Number("defence", hero.defence[band]),
            Number("attackPlus", hero.attackPlus[band]),
            Number("healthPlus", hero.healthPlus[band])))));

    /// <summary>A soldier as strong as the first stage wants it. The table of soldiers by level adds what later stages need.</summary>
    private XElement Soldier(SoldierRow row, Look look, float height)
    {
        (float attack, float health) = Balance.Soldier(row, SoldierTables.Strength(design, level: 1));

        // The attack of drummers and flag-bearers isn't what they strike with, but the part by which they make others stronger.
        bool helps = SoldierTables.Helps(row);
        return new XElement("Tov_Unit",
            new XAttribute("id", row.id),
            new XAttribute("unitName", look.Name),
            new XAttribute("unitType", Tov_UnitType.SOLDIER),
            new XAttribute("unitClass", row.fightsLike is Tov_MapUnitPoint.MapUnitType.Healer || helps ? Tov_Class.SPECIAL : Tov_Class.SOLDIER),
            new XAttribute("gender", look.Gender == "f" ? Tov_Gender.FEMALE : Tov_Gender.MALE),
            Number("height", height),
            new XElement("status",
                Number("attack", helps ? row.attackPart : attack),
                Number("health", health),
                Number("defence", row.defence),
                Number("agility", row.agility),
                Number("range", row.range),
                Number("speed", row.speed),
                Number("knockBack", row.knockback),
                Number("regKnockBack", row.regKnockback),
                Number("criticalHit", row.criticalHit),
                Number("criticalChance", row.criticalChance),
                Number("evasion", row.evasion)));
    }

    private static XAttribute Number(string name, float value) => new(name, FormattableString.Invariant($"{value:0.####}"));
}
