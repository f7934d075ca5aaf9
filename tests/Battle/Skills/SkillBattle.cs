using System.Globalization;
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Battle.Skills;

/// <summary>
/// Plays a case of <see cref="ExpectedEffects"/>: the constructor sets the units up, <see cref="Play"/> takes the steps, and <see cref="Compare"/> checks
/// how the units are then.
/// </summary>
internal sealed class SkillBattle : IDisposable
{
    /// <summary>Where the units stand at first.</summary>
    private static readonly Dictionary<string, float> Places = new()
    {
        ["hero"] = 0,
        ["friend"] = -1,
        ["friend2"] = -2,
        ["soldier"] = -3,
        ["foe"] = 2,
        ["foe2"] = 3,
        ["foe3"] = 4,
        ["foe4"] = 5,
        ["foeSoldier"] = 6,
    };

    private readonly BattleStage battle = new(mode: Tov_SceneGameType.Test);
    private readonly Dictionary<string, Tov_Soldier> units = [];

    /// <summary>The model that each unit has while it isn't transformed.</summary>
    private readonly Dictionary<Tov_Soldier, Node> ownModels = [];

    private readonly Tov_Soldier_Hero caster;

    public SkillBattle(Expected test)
    {
        Tov_AssetLoader.Instance.loadedBundle["skill"] = battle.Stage.Packages.Open("skill", SkillContent.Folder);
        Tov_Map map = battle.Stage.Create("Map").Add<Tov_Map>();
        map.background = map.Node.Add<Tov_Map_Background>();
        map.background.groundExtents = new Vector2(14, 2);
        battle.Conductor.sceneMap = map;
        battle.Stage.RunSeconds(1);

        _ = Unit("hero");
        _ = Unit("foe");
        foreach ((string number, string value) in Assignments(test.SetUp))
        {
            Set(number, value);
        }

        caster = (Tov_Soldier_Hero)Unit(test.Skill.Contains("by=foe") ? "foe" : "hero");
        Teach(test);
    }

    /// <summary>Takes the steps one after the other. "hero attacks foe 3 times" is taken three times.</summary>
    public void Play(string steps)
    {
        foreach (string step in Parts(steps))
        {
            string[] words = step.Split(' ');
            if (words is [.. var repeated, var count, "times"])
            {
                for (int i = 0; i < int.Parse(count); i++)
                {
                    Do(repeated);
                }
            }
            else
            {
                Do(words);
            }
        }
    }

    /// <summary>Compares the units' numbers with the expected ones. The result names the differences, or is empty if there are none.</summary>
    public string Compare(string expected)
    {
        var differences = new List<string>();
        foreach ((string number, string value) in Assignments(expected))
        {
            object got = Get(number);
            if (!Fits(value, got))
            {
                differences.Add(FormattableString.Invariant($"{number} is {got} instead of {value}"));
            }
        }

        return string.Join(", ", differences);
    }

    public void Dispose() => battle.Dispose();

    /// <summary>The parts of a text that commas separate.</summary>
    private static string[] Parts(string text) => text.Split(", ", StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The names and values of a text such as "hero.health=500, foe2.x=9".</summary>
    private static IEnumerable<(string Number, string Value)> Assignments(string text) =>
        Parts(text).Select(static part => part.Split('=')).Select(static sides => (sides[0], sides[1]));

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Whether a value is the expected one, or lies in the expected range, such as "2.9..3.1".</summary>
    private static bool Fits(string expected, object got)
    {
        if (got is not float value)
        {
            return expected == got.ToString();
        }

        float[] range = [.. expected.Split("..").Select(Number)];
        return value >= range[0] - 0.01f && value <= range[^1] + 0.01f;
    }

    /// <summary>The unit of a name, which joins the battle with the first call.</summary>
    private Tov_Soldier Unit(string name)
    {
        if (!units.TryGetValue(name, out Tov_Soldier? unit))
        {
            unit = battle.Add(
                name is "hero" or "soldier" || name.StartsWith("friend") ? Tov_SideLayer.Player : Tov_SideLayer.Enemy,
                Places[name],
                kind: name is "soldier" or "foeSoldier" ? BattleStage.Sword : BattleStage.Hero,
                numbers: static status =>
                {
                    status.attack = 100;
                    status.health = 1000;
                    status.agility = 1000;
                    status.knockBack = 0;
                });
            units.Add(name, unit);
            ownModels.Add(unit, unit.anim.Node);
            unit.anim.Node.Add<Tov_SpriteColor>();
            unit.sfsm.Pause = true;
            if (unit is Tov_Soldier_Hero hero)
            {
                hero.maxCool = 1000;
            }
        }

        return unit;
    }

    /// <summary>Gives the caster the skills of a test, as a template would.</summary>
    private void Teach(Expected test)
    {
        var manager = caster.Node.AddChild("skills").Add<Tov_SkillManager>();
        caster.skillMan = manager;
        var valueOfSlot = new Dictionary<int, float>();
        if (SkillContent.IsActive(test))
        {
            manager.skills[Tov_SkillManager.Active] = new Tov_SkillTable { skillId = SkillContent.IdOf(test) };
        }
        else
        {
            // Pairs of an id and a value. A hero has a slot for the active skill, two for leader skills and two for passive ones, whose ids begin at 2000.
            string[][] skills = [.. test.Skill.Split(' ').Where(static word => word is not ("" or "by=foe")).Chunk(2)];
            for (int i = 0; i < skills.Length; i++)
            {
                int id = int.Parse(skills[i][0]);
                int slot = i + (id < 2000 ? Tov_SkillManager.FirstLeader : Tov_SkillManager.Passive);
                manager.skills[slot] = new Tov_SkillTable { skillId = id };
                valueOfSlot.Add(slot, Number(skills[i][1]));
            }
        }

        // A transformation takes its model from the package "hero", and only the skills' own content has the one for these tests.
        Dictionary<string, Package?> packages = Tov_AssetLoader.Instance.loadedBundle;
        Package? heroes = packages["hero"];
        packages["hero"] = battle.Stage.Packages.Open("hero", SkillContent.Folder);
        manager.LoadSkill();
        packages["hero"] = heroes;

        foreach ((int slot, float value) in valueOfSlot)
        {
            // The same value, whatever the hero's grade is.
            manager.GetSkillObject(slot)!.Get<Tov_Skill>()!.skillValue = [.. Enumerable.Repeat(value, SkillContent.GradeCount)];
        }
    }

    /// <summary>Sets a unit's number, such as "foe.x". Those that have no case here are fields of its status, such as "foe.attack".</summary>
    private void Set(string what, string value)
    {
        (Tov_Soldier unit, string name) = Find(what);
        var hero = unit as Tov_Soldier_Hero;
        switch (name)
        {
            case "x":
                unit.Node.Position = new Vector2(Number(value), 0);
                break;
            case "fullHealth":
                unit.originalStatus.health = Number(value);
                break;
            case "health":
                unit.status.health = Number(value);
                break;
            case "charge":
                hero!.skillCool = Number(value);
                break;
            case "maxCool":
                hero!.maxCool = Number(value);
                break;
            case "grade":
                unit.grade = int.Parse(value);
                break;
            case "isBoss":
                unit.isBoss = value == "1";
                break;
            case "isRange":
                unit.isRange = value == "1";
                break;
            case "nation":
                unit.unit.nation = Enum.Parse<Tov_Nation>(value);
                break;
            case "gender":
                unit.unit.gender = Enum.Parse<Tov_Gender>(value);
                break;
            case "resists":
                hero!.Resist(Enum.Parse<Tov_AntiCondition>(value.Split(':')[0]), Number(value.Split(':')[1]));
                break;
            default:
                foreach (Tov_UnitStatus status in (Tov_UnitStatus[])[unit.status, unit.originalStatus, unit.unit.status])
                {
                    Fields.Find(typeof(Tov_UnitStatus), name)!.Set(status, Number(value));
                }

                break;
        }
    }

    /// <summary>A unit's number, condition or state, or the number of all "summons".</summary>
    private object Get(string what)
    {
        if (what == "summons")
        {
            return (float)battle.Stage.Roots.Sum(static root => root.GetAllBelow<Tov_Summon>().Count);
        }

        (Tov_Soldier unit, string name) = Find(what);
        return name switch
        {
            "gone" => unit.Exists() ? 0f : 1f,
            "dead" => unit.isDead ? 1f : 0f,
            "x" => unit.Node.Position.X,
            "y" => unit.Node.Position.Y,
            "condition" => unit.conditionManager.condition,
            "state" => unit.sfsm.curStateName,
            "pace" => unit.anim.Speed,
            "looks" => unit.anim.Node == ownModels[unit] ? "own" : "other",
            "grey" => unit.anim.Node.GetAllBelow<SpriteView>().Exists(static sprite => sprite.IsGrey) ? 1f : 0f,
            "charge" => ((Tov_Soldier_Hero)unit).skillCool,
            "maxCool" => ((Tov_Soldier_Hero)unit).maxCool,
            _ => Fields.Find(typeof(Tov_UnitStatus), name)!.Get(unit.status)!,
        };
    }

    /// <summary>The unit and the name of its number in a text such as "foe.x".</summary>
    private (Tov_Soldier Unit, string Name) Find(string what)
    {
        string[] parts = what.Split('.');
        return (Unit(parts[0]), parts[1]);
    }

    /// <summary>Takes one step, given by its words.</summary>
    private void Do(string[] step)
    {
        switch (step)
        {
            case ["wait", var seconds, "s"]:
                battle.Stage.RunSeconds(Number(seconds));
                break;

            case ["battle", "ends"]:
                battle.Conductor.bWillEnd = true;
                break;

            // Conditions and blows.
            case [var who, "gets", var condition]:
                Unit(who).conditionManager.AddCondition(Enum.Parse<Tov_Condition>(condition), 0);
                break;
            case [var who, "gets", var condition, "for", var seconds, "s"]:
                Unit(who).conditionManager.AddCondition(Enum.Parse<Tov_Condition>(condition), Number(seconds));
                break;
            case [var who, "loses", var condition]:
                Unit(who).conditionManager.RemoveCondition(Enum.Parse<Tov_Condition>(condition));
                break;
            case [var who, "hits", var target]:
                Hit(Unit(who), Unit(target));
                break;
            case [var who, "attacks", var target]:
                Attack(Unit(who), Unit(target));
                break;
            case [var who, "dies"]:
                Unit(who).GetDamage(1e6f);
                break;

            // A unit that waits until it joins the battle, as those of a later wave do.
            case [var who, "leaves"]:
                Unit(who).Node.SetActive(false);
                break;
            case [var who, "comes"]:
                Unit(who).Node.SetActive(true);
                break;

            // The caster's active skill: its begin, the events of its clip, and its end.
            case ["cast"]:
                caster.skillMan!.ActiveSkillCasting();
                break;
            case ["strike", var index]:
                caster.skillMan!.ActiveSkill()!.SkillStrike(int.Parse(index));
                break;
            case ["clip", "event", var kind]:
                caster.skillMan!.ActiveSkill()!.EffectEvent(Enum.Parse<Tov_SkillEffectType>(kind));
                break;
            case ["skill", "ends"]:
                caster.skillMan!.ActiveSkill()!.SkillEnd();
                break;

            // A cast without a skill.
            case [var who, "is", "casting"]:
                ((Tov_Soldier_Hero)Unit(who)).castSkill = true;
                break;
            case [var who, "ends", "its", "cast"]:
                ((Tov_Soldier_Hero)Unit(who)).SkillEnd();
                break;

            // What else changes the caster's numbers: a potion for speed, the aura of a flag bearer, its own leader skills, and equipment.
            case ["speed", "potion", "for", var seconds, "s"]:
                caster.SetSpeedChange(Number(seconds), 2);
                break;
            case ["flag", "on"]:
                caster.AddBuff(new Tov_BuffInfo { buffCondition = Tov_Condition.AtkUp, buffValue = 0.2f }, 1);
                break;
            case ["flag", "off"]:
                caster.RemoveBuff(Tov_Condition.AtkUp, 1);
                break;
            case ["caster", "leads"]:
                caster.isLeader = true;
                caster.skillMan!.SetSkillLevel(caster);
                battle.Units.CheckBuff(caster.sideLayer);
                break;
            case ["caster", "wears", var skillId, var value]:
                // Equipment has two skills. 2002 acts when the caster strikes, and 2027 when the caster is attacked.
                Tov_PassiveCheckType occasion = skillId == "2002" ? Tov_PassiveCheckType.Strike : Tov_PassiveCheckType.BeAttacked;
                caster.skillMan!.SetEquipPassiveSkill(int.Parse(skillId), Number(value), occasion);
                break;
            default:
                throw new ArgumentException($"Nobody knows the step \"{string.Join(' ', step)}\".");
        }
    }

    /// <summary>A blow by itself, without the attacker's passive skills.</summary>
    private static void Hit(Tov_Soldier attacker, Tov_Soldier target)
    {
        attacker.targetObject = target.Node;
        attacker.MakeDamageInfo();
        target.GetDamage(attacker.attackDamageInfo, force: false);
    }

    /// <summary>A whole attack, which may set off the attacker's passive skills.</summary>
    private static void Attack(Tov_Soldier attacker, Tov_Soldier target)
    {
        attacker.targetObject = target.Node;

        // The last attack is long past.
        attacker.timer = 1e6f;
        attacker.Attack();
        attacker.Strike();
        attacker.AttackEnd();
    }
}
