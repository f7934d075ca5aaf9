using System.Globalization;
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Battle.Skills;

/// <summary>Plays one line of the table of expected effects.</summary>
internal sealed class SkillBattle : IDisposable
{
    /// <summary>Where the units stand at first.</summary>
    private static readonly Dictionary<string, float> Places = new()
    {
        ["me"] = 0,
        ["friend"] = -1,
        ["friend2"] = -2,
        ["mate"] = -3,
        ["foe"] = 2,
        ["foe2"] = 3,
        ["foe3"] = 4,
        ["foe4"] = 5,
        ["enemy"] = 6,
    };

    private readonly BattleStage battle = new(mode: Tov_SceneGameType.Test);
    private readonly Dictionary<string, Tov_Soldier> units = [];

    /// <summary>The figure that each unit has by itself, and not by a transformation.</summary>
    private readonly Dictionary<string, Node> models = [];

    private readonly Tov_Soldier_Hero caster;

    public SkillBattle(Expected line)
    {
        Tov_AssetLoader.Instance.loadedBundle["skill"] = battle.Stage.Packages.Open("skill", SkillContent.Folder);
        Tov_Map map = battle.Stage.Create("Map").Add<Tov_Map>();
        map.background = map.Node.Add<Tov_Map_Background>();
        map.background.groundExtents = new Vector2(14, 2);
        battle.Conductor.sceneMap = map;
        battle.Stage.RunSeconds(1);
        string[] skill = line.Skill.Split([' ', ';'], StringSplitOptions.RemoveEmptyEntries);
        string by = skill.FirstOrDefault(static word => word.StartsWith("by=")) is { } word ? word[3..] : "me";
        _ = Unit("me");
        _ = Unit("foe");
        foreach (string[] set in Words(line.SetUp).Select(static text => text.Split('=')))
        {
            Set(set[0], set[1]);
        }

        caster = (Tov_Soldier_Hero)Unit(by);
        Teach(line, [.. skill.Where(static word => !word.StartsWith("by="))]);
    }

    /// <summary>Lets one thing happen after the other. "attack*3" does so three times.</summary>
    public void Play(string what)
    {
        foreach (string word in Words(what))
        {
            string[] parts = word.Split('*');
            for (int i = parts.Length > 1 ? int.Parse(parts[1]) : 1; i > 0; i--)
            {
                Do(parts[0].Split(':'));
            }
        }
    }

    /// <summary>Compares the units' numbers with the expected ones. The result names the differences, or is empty if there are none.</summary>
    public string Compare(string expected) => string.Join(", ", Words(expected)
        .Select(static text => text.Split('='))
        .Select(pair => (What: pair[0], Expected: pair[1], Got: Get(pair[0])))
        .Where(static check => !Fits(check.Expected, check.Got))
        .Select(static check => FormattableString.Invariant($"{check.What} is {check.Got} instead of {check.Expected}")));

    public void Dispose() => battle.Dispose();

    private static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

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
                name is "me" or "mate" || name.StartsWith("friend") ? Tov_SideLayer.Player : Tov_SideLayer.Enemy,
                Places[name],
                kind: name is "mate" or "enemy" ? BattleStage.Sword : BattleStage.Hero,
                numbers: static status =>
                {
                    status.attack = 100;
                    status.health = 1000;
                    status.agility = 1000;
                    status.knockBack = 0;
                });
            units.Add(name, unit);
            models.Add(name, unit.anim.Node);
            unit.sfsm.Pause = true;
            if (unit is Tov_Soldier_Hero hero)
            {
                hero.maxCool = 1000;
            }
        }

        return unit;
    }

    /// <summary>Gives the caster its skills, as a template would.</summary>
    private void Teach(Expected line, string[] words)
    {
        var manager = caster.Node.AddChild("skills").Add<Tov_SkillManager>();
        caster.skillMan = manager;
        if (line.Skill.Contains(';'))
        {
            manager.skills[0] = new Tov_SkillTable { skillId = SkillContent.IdOf(line) };
            words = [];
        }

        for (int i = 0; i < words.Length; i += 2)
        {
            int id = int.Parse(words[i]);
            manager.skills[SlotOf(id, number: i / 2)] = new Tov_SkillTable { skillId = id };
        }

        // The model of a transformation is the only hero in the skills' own content.
        Dictionary<string, Package?> packages = Tov_AssetLoader.Instance.loadedBundle;
        Package? heroes = packages["hero"];
        packages["hero"] = battle.Stage.Packages.Open("hero", SkillContent.Folder);
        manager.LoadSkill();
        packages["hero"] = heroes;
        for (int i = 0; i < words.Length; i += 2)
        {
            var skill = manager.GetSkillObject(SlotOf(int.Parse(words[i]), number: i / 2))!.Get<Tov_Skill>()!;
            skill.skillValue = [.. Enumerable.Repeat(Number(words[i + 1]), SkillContent.GradeCount)];
        }

        // A hero has a slot for the active skill, two for leader skills and two for passive ones. Passive skills have numbers from 2000 on.
        static int SlotOf(int id, int number)
        {
            const int Leader = 1, Passive = 3, FirstPassiveId = 2000;
            return (id < FirstPassiveId ? Leader : Passive) + number;
        }
    }

    private void Set(string what, string value)
    {
        (Tov_Soldier unit, string name) = Find(what);
        var hero = unit as Tov_Soldier_Hero;
        switch (name)
        {
            case "x":
                unit.Node.Position = new Vector2(Number(value), 0);
                break;
            case "full":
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

    private object Get(string what)
    {
        if (what == "left")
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
            "has" => unit.conditionManager.condition,
            "state" => unit.sfsm.curStateName,
            "pace" => unit.anim.Speed,
            "looks" => unit.anim.Node == models[what.Split('.')[0]] ? "own" : "other",
            "charge" => ((Tov_Soldier_Hero)unit).skillCool,
            "maxCool" => ((Tov_Soldier_Hero)unit).maxCool,
            _ => Fields.Find(typeof(Tov_UnitStatus), name)!.Get(unit.status)!,
        };
    }

    private (Tov_Soldier Unit, string Name) Find(string what) => (Unit(what.Split('.')[0]), what.Split('.')[1]);

    /// <summary>
    /// Lets one thing happen. The first part of its word says what, and the others say to whom and how much: "kill:mate" kills mate, and "hit:me" lets foe hit
    /// me. A number lets so many seconds pass.
    /// </summary>
    private void Do(string[] word)
    {
        switch (word)
        {
            case ["cast"]:
                caster.skillMan!.ActiveSkillCasting();
                break;
            case ["strike", var index]:
                caster.skillMan!.ActiveSkill()!.SkillStrike(int.Parse(index));
                break;
            case ["event", var kind]:
                caster.skillMan!.ActiveSkill()!.EffectEvent(Enum.Parse<Tov_SkillEffectType>(kind));
                break;
            case ["end"]:
                caster.skillMan!.ActiveSkill()!.SkillEnd();
                break;
            case ["casting", var who]:
                ((Tov_Soldier_Hero)Unit(who)).castSkill = true;
                break;
            case ["skillEnd", var who]:
                ((Tov_Soldier_Hero)Unit(who)).SkillEnd();
                break;
            case ["add", var who, var condition, var seconds]:
                Unit(who).conditionManager.AddCondition(Enum.Parse<Tov_Condition>(condition), Number(seconds));
                break;
            case ["remove", var who, var condition]:
                Unit(who).conditionManager.RemoveCondition(Enum.Parse<Tov_Condition>(condition));
                break;
            case ["hit", var who]:
                Tov_Soldier attacker = Unit("foe");
                attacker.targetObject = Unit(who).Node;
                attacker.MakeDamageInfo();
                Unit(who).GetDamage(attacker.attackDamageInfo, force: false);
                break;
            // Skills change some of the same numbers as a potion for speed and the aura of a flag bearer.
            case ["potion", var seconds]:
                caster.SetSpeedChange(Number(seconds), 2);
                break;
            case ["flag", "on"]:
                caster.AddBuff(new Tov_BuffInfo { buffCondition = Tov_Condition.AtkUp, buffValue = 0.2f }, 1);
                break;
            case ["flag", "off"]:
                caster.RemoveBuff(Tov_Condition.AtkUp, 1);
                break;
            case ["kill", var who]:
                Unit(who).GetDamage(1e6f);
                break;
            case ["attack", ..]:
                Tov_Soldier me = Unit("me");
                me.targetObject = Unit(word.ElementAtOrDefault(1) ?? "foe").Node;

                // The last attack is long past.
                me.timer = 1e6f;
                me.Attack();
                me.Strike();
                me.AttackEnd();
                break;
            case ["lead", ..]:
                caster.isLeader = true;
                caster.skillMan!.SetSkillLevel(caster);
                battle.Units.CheckBuff(caster.sideLayer);
                break;
            case ["equip", var id, var value]:
                Tov_PassiveCheckType occasion = id == "2002" ? Tov_PassiveCheckType.Strike : Tov_PassiveCheckType.BeAttacked;
                caster.skillMan!.SetEquipPassiveSkill(int.Parse(id), Number(value), occasion);
                break;
            default:
                battle.Stage.RunSeconds(Number(word[0]));
                break;
        }
    }
}
