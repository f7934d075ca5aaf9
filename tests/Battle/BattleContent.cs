/*
 * Builds the small packages from which battle tests load templates, animations and tables. The
 * first read of Folder runs Write, which fills a PackageFolder package by package, has AddTables
 * add the number tables, and returns the path. Later reads get the same path, so the tests share
 * one folder, which is disposed of when the process exits. The packages refer to each other by
 * plain strings and ids: a unit's template names its animation graph and its arrow, and the table
 * rows carry the heroes' ids. A name changed in one place must therefore be changed in the others
 * too.
 */
using Hollin.TovRPG;
using Tests.Data;
using static Tests.Battle.BattleStage;

namespace Tests.Battle;

/// <summary>The packages from which a <see cref="BattleStage"/> takes its units, effects and tables.</summary>
internal static class BattleContent
{
    /// <summary>
    /// An attack strikes at 0.2 seconds, halfway through its clip, and a skill starts at 0.1 and
    /// ends with its clip at 0.6. The skill returns to idle by itself at the end, but an attack
    /// returns only once its condition is off. Both the soldier and the hero package get a copy.
    /// </summary>
    private const string Moves = """
        {
          "clips": {
            "idle": {"length": 1, "loop": true},
            "attack": {"length": 0.4, "events": [[0.2, "AttackStrike"], [0.4, "AttackEnd"]]},
            "skill": {"length": 0.6, "events": [[0.1, "SkillStart"], [0.6, "SkillEnd"]]}
          },
          "moves": [
            {"to": "skill", "from": "idle", "when": "skill"}, {"to": "idle", "from": "skill", "atEnd": true},
            {"to": "attack", "from": "idle", "when": "attack"}, {"to": "idle", "from": "attack", "when": "!attack"}
          ]
        }
        """;

    /// <summary>An arrow with the weight and the fall of those in the game, by which archers aim.</summary>
    private const string Arrow = """
        <object>
          <Tov_Arrow/><Body mass="0.408248" gravityScale="6"/><CircleCollider radius="0.1"/><SpriteView size="0.5 0.1"/>
        </object>
        """;

    /// <summary>
    /// Coins, potions and rewards share this template. The shadow attribute finds the inner object
    /// by its id, so the two must keep the same name.
    /// </summary>
    private const string Drop = """
        <object><Tov_ItemObject shadow="#shadow"/><CircleCollider radius="0.4"/><object id="shadow"/></object>
        """;

    /// <summary>
    /// Lazy runs Write once even if several tests ask at the same moment. If Write throws, the
    /// exception is kept, and each later read of Folder throws it again.
    /// </summary>
    private static readonly Lazy<string> Written = new(Write);

    /// <summary>Where the packages lie. They are written once for all tests.</summary>
    public static string Folder => Written.Value;

    /// <summary>
    /// Unit asks this to choose both the unit type and the package whose moves the Animator plays.
    /// HeroWithFriend isn't among the kinds, as it has rows in the tables but no template.
    /// </summary>
    public static bool IsHero(int kind) => kind is Hero or HeroArcher;

    private static string Write()
    {
        var content = new PackageFolder();
        // The folder must outlast this method, because tests read from it later. A using
        // declaration would dispose of it on return.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => content.Dispose();
        content.Add("sound", ("template/AudioObject", "<object><SoundPlayer/><kAudio/></object>"));
        content.Add("interface", ("template/ToastBox", "<object/>"));
        content.Add<ItemData, ItemData.Param>([]);
        // Unless told otherwise, a unit has attack 10 and range 3. The drummer and the flag bearer
        // get only 0.2, a fiftieth of that attack, and the archer reaches 8. The arrow that the
        // archers name as "soldier/arrow" is the last entry here.
        content.Add("soldier",
            ("animation/moves", Moves),
            ("template/1", Unit(Sword, "Tov_Soldier", "Tov_Fsm")),
            ("template/2", Unit(Archer, "Tov_Ranger", "Tov_Fsm", """projectilePos="#model" projectileTemplate="soldier/arrow" """, range: 8)),
            ("template/3", Unit(Drummer, "Tov_Special_Drumer", "Tov_Fsm_Drumer", """isSpecial="yes" followRange="5" """, attack: "0.2")),
            ("template/7", Unit(FlagBearer, "Tov_Special_Flag", "Tov_Fsm_Drumer", """isSpecial="yes" followRange="5" """, attack: "0.2")),
            ("template/4", Unit(Healer, "Tov_Special_Healer", "Tov_Fsm_Healer", """isSpecial="yes" followRange="5" """)),
            ("template/arrow", Arrow));
        // The moves are added again because Unit points a hero's Animator to the hero package. The
        // arrow isn't, so the hero archer takes it from the soldier package, which has to be there
        // too.
        content.Add("hero",
            ("animation/moves", Moves),
            ("template/5", Unit(Hero, "Tov_Soldier_Hero", "Tov_Fsm", """body="#unit" """)),
            ("template/8", Unit(HeroArcher, "Tov_Ranger_Hero", "Tov_Fsm", """body="#unit" projectilePos="#model" projectileTemplate="soldier/arrow" """, range: 8)));
        content.Add("effect",
            ("template/fx_hit", "<object><Tov_HitEffect/></object>"),
            ("template/fx_hit_hero", "<object><Tov_HitEffect/></object>"),
            ("template/landing", """<object><Tov_BossEffect unitPostion="#boss_pos"/><object id="boss_pos"/></object>"""));
        // The six bars are found by the ids after the # signs, so an id and its attribute must
        // change together.
        content.Add("ingameui", ("template/sign", "<object/>"), ("template/passive_rage_unit", "<object/>"), ("template/fx_character_ui", """
            <object>
              <Tov_InGameUI soldierHp="#soldier" heroHp="#hero" enemyHp="#enemy" bossHp="#boss" heroMp="#heroCharge" bossMp="#bossCharge"/>
              <object><object id="soldier"><SpriteView size="1 0.1"/></object></object>
              <object><object id="hero"><SpriteView size="1 0.1"/></object></object>
              <object><object id="enemy"><SpriteView size="1 0.1"/></object></object>
              <object><object id="boss"><SpriteView size="1 0.1"/></object></object>
              <object><object id="heroCharge"><SpriteView size="1 0.1"/></object></object>
              <object><object id="bossCharge"><SpriteView size="1 0.1"/></object></object>
            </object>
            """));
        content.Add("ingameitem",
            ("template/coin", Drop),
            ("template/potion", Drop),
            ("template/reward", Drop),
            ("template/101", """
                <object>
                  <Tov_Ware><wareItems><entry key="GoldCoin" value="1"/><entry key="Chicken" value="0"/></wareItems></Tov_Ware><CircleCollider radius="1"/>
                </object>
                """));
        // The third point alone has a scale other than 1 and a skillCool, so a unit that starts
        // there can be told from the other two.
        content.Add("formation", ("template/PveFomation", """
            <object>
              <Tov_StartFomation mapTest="no"/>
              <object at="-1 0"><Tov_FomationPoint startHero="yes" orderNumber="0" scale="1"/></object>
              <object at="-2 1"><Tov_FomationPoint startHero="yes" orderNumber="1" scale="1"/></object>
              <object at="-3 2"><Tov_FomationPoint startHero="yes" orderNumber="2" scale="1.5" skillCool="0.25"/></object>
            </object>
            """));
        AddTables(content);
        // The path goes out only after the tables are written, so nobody who reads Folder sees a
        // half-filled one.
        return content.Path;
    }

    /// <summary>The tables from which units take their numbers, and wares what they drop.</summary>
    private static void AddTables(PackageFolder content)
    {
        content.Add<CharacterData, CharacterData.Param>([HeroRow(Hero), HeroRow(HeroWithFriend), HeroRow(HeroArcher)]);
        // HeroArcher gets no row here, although it has one among the characters.
        content.Add<OverpowerData, OverpowerData.Param>(
            [new() { heroId = Hero, attack = 2, health = 1.5f }, new() { heroId = HeroWithFriend, attack = 2, health = 1.5f }]);

        // The airship's second level raises the attack by a fifth, on top of the tenth of health that the first one brings.
        content.Add<FlyShipSkillData, FlyShipSkillData.Param>(
        [
            new() { level = 0 },
            new() { level = 1, option = 0, totalValue = 0.1f, point = 1 },
            new() { level = 2, option = 1, totalValue = 0.2f, point = 1 },
        ]);

        // An old friend in the third band of levels raises the attack by a half, and a younger one by nothing.
        content.Add<relationData, relationData.Param>([new() { heroId = HeroWithFriend, relationId = [Hero, 0, 0, 0] }]);
        // The first sheet is empty and the row stands in the second, so the order of the sheets
        // matters. The half is the third entry of grade, and the two bands before it hold 0.
        content.AddSheets<relationAbilityData, relationAbilityData.Param>([[], [new() { relationId = 1, grade = [0, 0, 0.5f] }]]);

        // In each of the five sheets the chance of gold is the sheet's number, so that a test sees which one was read.
        content.AddSheets<DropItem, DropItem.Param>(
            [.. Enumerable.Range(1, 5).Select(static sheet => new DropItem.Param[] { new() { chapter = 1, chance = [sheet, 0] } })]);

        // A soldier of level 3 has 7 more attack and 50 more health.
        content.Add<SoldierUpData, SoldierUpData.Param>([new(), new(), new(), new() { level = 3, value = [7, 50, 0] }]);
    }

    /// <summary>The template of a unit.</summary>
    private static string Unit(int id, string unit, string machine, string more = "", string attack = "10", float range = 3) => $"""
        <object id="root">
          <Tov_Unit id="{id}" unitType="{(IsHero(id) ? "HERO" : "SOLDIER")}" unitClass="SOLDIER" height="1">
            <status attack="{attack}" health="100" agility="1" range="{range}" speed="2" knockBack="1" criticalHit="2"/>
          </Tov_Unit>
          <{unit} anim="#model" {more}/>
          <{machine}/><Tov_UnitUIManager/><Tov_UnitCollider/><CircleCollider radius="0.4"/>
          <object id="model">
            <Animator graph="{(IsHero(id) ? "hero" : "soldier")}/moves"/>
            <BoxCollider size="0.8 1" offset="0 0.5"/><Tov_AnimEvent soldier="#root"/><Tov_ObjectSorting/>
            <object id="unit"><object name="body"><SpriteView/></object><object name="unit_life" at="0 1"/><object name="character_shadow"/></object>
          </object>
        </object>
        """;

    /// <summary>
    /// All heroes in the table share these numbers, so a difference between two of them comes from
    /// another table or from their templates. Except in defencePlus, the three entries of each
    /// array differ, so that reading the wrong one changes the result: attack gives 100, 200 or
    /// 300.
    /// </summary>
    private static CharacterData.Param HeroRow(int id) => new()
    {
        Id = id,
        worth = 2,
        maxLevel = [10, 20, 30],
        attack = [100, 200, 300],
        attackPlus = [10, 20, 30],
        health = [1000, 2000, 3000],
        healthPlus = [1, 2, 4],
        defence = [0.1f, 0.2f, 0.3f],
        defencePlus = [0, 0, 0],
    };
}
