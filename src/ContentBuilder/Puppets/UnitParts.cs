/*
 * Builds the XML elements of one unit from its look, its measured size and the design tables. The
 * look's id picks the path: hero rows are tried first, then soldiers, and an id in neither gives
 * an empty sequence. Both paths yield a unit element with the numbers, then the fighter, then the
 * shared parts, and heroes add their skills at the end. A shooter's fighter element refers by id
 * to the muzzle object that the shared parts add, so the two have to stay together.
 */
using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Puppets.Kit;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using ContentBuilder.Tables.Making;
using Hollin.TovRPG;

namespace ContentBuilder.Puppets;

/// <summary>The components that make a unit of a puppet, with the numbers of the game's tables. docs/units.md tells what a unit needs.</summary>
internal sealed class UnitParts
{
    /// <summary>Whoever reaches further than this shoots.</summary>
    private const float Melee = 5;

    /// <summary>Where shots leave, in front of the chest.</summary>
    private const string Muzzle = "muzzle";

    private readonly GameDesign design;
    private readonly Dictionary<int, CharacterData.Param> heroes;

    /// <summary>
    /// The design must be filled before it comes here, since the hero rows are computed from it
    /// once. Two rows with the same id make ToDictionary throw.
    /// </summary>
    public UnitParts(GameDesign design)
    {
        this.design = design;
        var tables = new GameTables();
        HeroTables.Make(design, tables);
        heroes = tables.Get<CharacterData>().Rows(0).ToDictionary(static row => row.Id);
    }

    /// <summary>
    /// The lookup runs at once, but the elements are built only while the result is enumerated, and
    /// built anew each time it is.
    /// </summary>
    public IEnumerable<XElement> Of(Look look, PuppetSize size)
    {
        if (heroes.TryGetValue(look.Id, out CharacterData.Param? hero))
        {
            return Hero(hero, look, size);
        }

        return design.Soldiers.Find(row => row.id == look.Id) is { } soldier ? Soldier(soldier, look, size) : [];
    }

    private IEnumerable<XElement> Hero(CharacterData.Param row, Look look, PuppetSize size)
    {
        // The comparison is strict: a range of exactly 5 still makes a warrior without a shot.
        bool shoots = row.range > Melee;
        // Index 0 takes the first entry of each list, so attack, health and defence need at least
        // one.
        yield return Unit(look, size, Tov_UnitType.HERO, shoots ? Tov_Class.BOW : Tov_Class.WARRIOR, row.nation, row.worth, new()
        {
            ["attack"] = row.attack[0], ["health"] = row.health[0], ["defence"] = row.defence[0], ["agility"] = row.agility, ["range"] = row.range,
            ["speed"] = row.speed, ["knockBack"] = row.knockback, ["regKnockBack"] = row.regKnockback, ["criticalHit"] = row.criticalHit,
            ["criticalChance"] = row.criticalChance, ["evasion"] = row.evasion,
        });
        // Only a bow shoots arrows; other weapons take the shot named after the element in small
        // letters. The name is worked out for close fighters too, but then dropped in the next
        // statement.
        string shot = look.Weapon == "bow" ? "effect/shot-arrow" : $"effect/shot-{((Element)row.nation).ToString().ToLowerInvariant()}";
        yield return Fighter(shoots ? nameof(Tov_Ranger_Hero) : nameof(Tov_Soldier_Hero), shoots ? shot : null);
        foreach (XElement part in Common(nameof(Tov_Fsm), size, 3))
        {
            yield return part;
        }

        yield return new XElement(nameof(Tov_SpriteOverlap));
        yield return Skills(look.Id, size);
    }

    private IEnumerable<XElement> Soldier(SoldierRow row, Look look, PuppetSize size)
    {
        // Healers count as helpers here, yet only 'D' and 'F' replace the balanced attack with
        // attackPart below. An 'H' keeps the attack that Balance computed.
        bool helps = row.letter is 'H' or 'D' or 'F';
        (float attack, float health) = Balance.Soldier(row, SoldierTables.Strength(design, 1));
        // Soldiers get the fixed nation 0 and worth 1, not values from their row.
        yield return Unit(look, size, Tov_UnitType.SOLDIER, helps ? Tov_Class.SPECIAL : Tov_Class.SOLDIER, 0, 1, new()
        {
            ["attack"] = row.letter is 'D' or 'F' ? row.attackPart : attack, ["health"] = health, ["defence"] = row.defence, ["agility"] = row.agility,
            ["range"] = row.range, ["speed"] = row.speed, ["knockBack"] = row.knockback, ["regKnockBack"] = row.regKnockback, ["criticalHit"] = row.criticalHit,
            ["criticalChance"] = row.criticalChance, ["evasion"] = row.evasion,
        });
        (string fighter, string machine) = row.letter switch
        {
            'A' => (nameof(Tov_Ranger), nameof(Tov_Fsm)),
            'H' => (nameof(Tov_Special_Healer), nameof(Tov_Fsm_Healer)),
            'D' => (nameof(Tov_Special_Drumer), nameof(Tov_Fsm_Drumer)),
            'F' => (nameof(Tov_Special_Flag), nameof(Tov_Fsm_Flag)),
            _ => (nameof(Tov_Soldier), nameof(Tov_Fsm)),
        };
        XElement body = Fighter(fighter, row.letter == 'A' ? "effect/shot-arrow" : null);
        if (helps)
        {
            body.Add(new XAttribute("isSpecial", "yes"), new XAttribute("followRange", 5));
        }

        yield return body;
        foreach (XElement part in Common(machine, size, 1))
        {
            yield return part;
        }
    }

    /// <summary>
    /// Numbers that are 0 get no attribute in the status element: an evasion of 0 is left out, not
    /// written as "0".
    /// </summary>
    private static XElement Unit(
        Look look, PuppetSize size, Tov_UnitType type, Tov_Class unitClass, int nation, int worth, Dictionary<string, float> numbers) =>
        new(
            nameof(Tov_Unit),
            new XAttribute("id", look.Id),
            new XAttribute("unitName", look.Name),
            new XAttribute("unitType", type),
            new XAttribute("unitClass", unitClass),
            new XAttribute("nation", (Tov_Nation)nation),
            new XAttribute("worth", worth),
            new XAttribute("gender", look.Gender.StartsWith('f') ? Tov_Gender.FEMALE : Tov_Gender.MALE),
            new XAttribute("height", Number(size.Height)),
            new XElement("status", numbers.Where(static number => number.Value != 0).Select(static number => new XAttribute(number.Key, Number(number.Value)))));

    /// <summary>
    /// XElement skips null content, so without a shot both projectile attributes are missing.
    /// </summary>
    private static XElement Fighter(string name, string? shot) => new(
        name,
        new XAttribute("anim", "#model"),
        shot == null ? null : new XAttribute("projectilePos", "#" + Muzzle),
        shot == null ? null : new XAttribute("projectileTemplate", shot));

    private static IEnumerable<XElement> Common(string machine, PuppetSize size, int ice)
    {
        yield return new XElement(machine);
        yield return new XElement(nameof(Tov_UnitUIManager), new XAttribute("uiSpace", 0.25), new XAttribute("conditionSize", ice));
        yield return new XElement(nameof(Tov_UnitCollider));
        yield return new XElement(nameof(Tov_DustManager));
        // Half the width to the side and 45% of the height up: a body 1 wide and 2 high gives "0.5
        // 0.9". Units that don't shoot get this object as well.
        yield return new XElement("object", new XAttribute("id", Muzzle), new XAttribute("at", $"{Number(size.Width / 2)} {Number(size.Height * 0.45)}"));
    }

    /// <summary>Active, two for a leader, two passives. The camera looks at the chest while the hero casts.</summary>
    private XElement Skills(int id, PuppetSize size)
    {
        HeroRow? hero = design.Heroes.Find(row => row.id == id);
        // A boss has no hero row, so its active skill comes from its own table and the other four
        // slots hold 0.
        int active = hero?.activeSkill ?? design.Bosses.Find(row => row.id == id)?.activeSkill ?? 0;
        (Tov_SkillType Type, int Id)[] slots =
        [
            (Tov_SkillType.ActiveSkill, active),
            .. (hero?.leaderSkills ?? [0, 0]).Select(static skill => (Tov_SkillType.LeaderSkill, skill)),
            .. (hero?.passives ?? [0, 0]).Select(static skill => (Tov_SkillType.PassiveSkill, skill)),
        ];
        return new XElement("object",
            new XAttribute("name", "skills"),
            new XElement(nameof(Tov_SkillManager), new XElement("skills", slots.Select(static slot =>
                new XElement("entry", new XAttribute("type", slot.Type), new XAttribute("skillId", slot.Id))))),
            new XElement("object", new XAttribute("name", "focus"), new XAttribute("at", $"0 {Number(size.Height / 2)}")));
    }

    /// <summary>
    /// Rounds to four decimals, which hides the noise of floats widened to double: 0.1f comes out
    /// as "0.1". The invariant culture keeps the point on every machine.
    /// </summary>
    private static string Number(double value) => value.ToString("0.####", CultureInfo.InvariantCulture);
}
