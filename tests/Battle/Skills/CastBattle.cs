using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Skills;

/// <summary>A battle for tests of the cast queue: heroes with a skill, and a screen that shows the queue.</summary>
internal sealed class CastBattle : IDisposable
{
    /// <summary>The skill that all heroes have here.</summary>
    private static readonly Expected Stun = Array.Find(ExpectedEffects.ActiveSkills, static line => line.What == "Stun")!;

    private static readonly Tov_Condition[] Hindrances = [Tov_Condition.Fainting, Tov_Condition.Freezing, Tov_Condition.Shock, Tov_Condition.Silence];

    private readonly BattleStage battle;
    private readonly Dictionary<string, Tov_Soldier_Hero> heroes = [];

    public CastBattle(Tov_SceneGameType mode, int seed = 1)
    {
        battle = new BattleStage(seed, mode);
        Screen = battle.Stage.Create("Screen").Add<DuelScreen>();
        battle.Conductor.gameUI = Screen;

        // Whoever falls in the campaign drops coins.
        Tov_ItemManager.Instance.items[Tov_ItemType.GoldCoin] = new Tov_ItemInfo { type = Tov_ItemType.GoldCoin, objectName = "coin" };
        foreach (string package in (string[])["skill", "interface", "korean"])
        {
            Tov_AssetLoader.Instance.loadedBundle[package] = Stage.Packages.Open(package, SkillContent.Folder);
        }
    }

    public Stage Stage => battle.Stage;

    public Tov_SkillCastManager Queue => battle.Units.skillCastManager;

    public DuelScreen Screen { get; }

    /// <summary>The hero of a name. The first call makes it: it stands next to its enemies and has a skill that stuns them.</summary>
    public Tov_Soldier_Hero Hero(string name, Tov_SideLayer side)
    {
        if (heroes.TryGetValue(name, out Tov_Soldier_Hero? known))
        {
            return known;
        }

        float place = side == Tov_SideLayer.Player ? -1 : 1;
        var hero = (Tov_Soldier_Hero)battle.Add(side, place, kind: BattleStage.Hero, numbers: static status => status.health = 1000);
        hero.Node.Name = name;
        hero.maxCool = 3;
        hero.skillMan = hero.Node.AddChild("skills").Add<Tov_SkillManager>();
        hero.skillMan.skills[Tov_SkillManager.Active] = new Tov_SkillTable { skillId = SkillContent.IdOf(Stun) };
        hero.skillMan.LoadSkill();
        heroes.Add(name, hero);
        return hero;
    }

    public IEnumerable<Tov_Soldier_Hero> Living(Tov_SideLayer side) =>
        heroes.Values.Where(hero => hero.Exists() && !hero.isDead && hero.sideLayer == side);

    /// <summary>
    /// Does something to a hero that may disturb its cast: it dies, disappears, is hit, loses its target or its clips, or can't act. The last is the most
    /// usual, and so comes in a third of all cases.
    /// </summary>
    public void Disturb(Tov_Soldier_Hero hero, Random chance)
    {
        switch (chance.Next(9))
        {
            case 0:
                hero.DoDie();
                break;
            case 1:
                hero.Node.Destroy();
                break;
            case 2:
                hero.anim.IsOn = false;
                break;
            case 3:
                hero.targetObject = null;
                break;
            case 4:
                hero.targetObject?.Destroy();
                break;
            case 5:
                hero.GetDamage(new Tov_DamageInfo { damage = 100, hitType = (Tov_HitType)chance.Next(9), knockbackValue = 2 }, force: true);
                break;
            default:
                hero.conditionManager.AddCondition(Hindrances[chance.Next(Hindrances.Length)], chance.Next(1, 4));
                break;
        }
    }

    /// <summary>Presses the buttons of the player's heroes who are ready. In a duel heroes cast by themselves.</summary>
    public void PressButtons()
    {
        if (battle.Conductor.sceneGameType == Tov_SceneGameType.PVP)
        {
            return;
        }

        foreach (Tov_Soldier_Hero hero in Living(Tov_SideLayer.Player).Where(static hero => hero.waitSkill).ToArray())
        {
            hero.waitSkill = false;
            Queue.PushSkill(hero, player: true);
        }
    }

    /// <summary>Checks that the screen shows the queue as it is. Only duels show it.</summary>
    public void CheckScreen()
    {
        if (battle.Conductor.sceneGameType == Tov_SceneGameType.PVP)
        {
            Assert.Equal(Queue.QueueList.Select(static entry => (entry.hero!, entry.isStiff)), Screen.Items);
        }
    }

    public void Dispose() => battle.Dispose();
}
