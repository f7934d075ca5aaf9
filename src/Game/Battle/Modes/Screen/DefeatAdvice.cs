namespace Hollin.TovRPG;

/// <summary>Says after a defeat what has decided the fight, and what helps the next time. All modes share it.</summary>
public static class DefeatAdvice
{
    /// <summary>The part of the squad's losses from which on a single skill is named.</summary>
    private const float GreatPart = 1 / 3f;

    /// <summary>The part of its health with which a boss is still far from beaten, so that only a stronger squad helps.</summary>
    private const float HardlyHurt = 0.8f;

    /// <summary>The reach of an attack, in world units, from which on a hero fights from afar.</summary>
    private const float Afar = 6;

    /// <summary>The rival's power, as a multiple of the player's, from which on the order of the heroes hardly matters.</summary>
    private const float FarStronger = 1.2f;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    private static bool IsDuel => Tov_SceneController.Instance.sceneGameType is Tov_SceneGameType.PVP or Tov_SceneGameType.War;

    /// <param name="losses">What the squad has lost its health to.</param>
    /// <param name="squad">The ids of its heroes. 0 is an empty slot.</param>
    public static string For(SquadLosses losses, int[] squad)
    {
        Tov_Soldier_Hero? boss = Units.GetBossUnit();
        (SquadLosses.Cause? skill, float part) = losses.Worst;
        skill = part >= GreatPart ? skill : null;
        var sentences = new List<string>();
        if (skill != null)
        {
            string named = Tov_Language.STR("value_whose_skill", HeroPortrait.Name(skill.Caster), Tov_Language.STR_Data(skill.Name));
            sentences.Add(Tov_Language.STR("value_lost_to_skill", named, $"{100 * part:0}"));
        }

        if (IsDuel)
        {
            // Elements hardly decide a duel between equals, but the hero in front does.
            sentences.Add(DuelAdvice());
            return string.Join(' ', sentences);
        }

        bool isFarStronger = boss != null && boss.status.health > boss.MaxHp() * HardlyHurt;
        if (isFarStronger)
        {
            sentences.Add(Tov_Language.STR("value_lost_level"));
        }
        else if (skill != null && skill.Caster == boss?.unit.id)
        {
            // At a stage's strength such a skill takes about half the health of a mixed squad, and four fifths if everybody fights at close quarters.
            bool fewAreAfar = squad.Count(static hero => Tov_Data.Instance.GetHeroParam(hero)?.range >= Afar) < 2;
            sentences.Add(Tov_Language.STR(skill.IsNear && fewAreAfar ? "value_lost_near" : "value_lost_in_time"));
        }

        if (ElementThatHelps(boss, squad) is { } element)
        {
            sentences.Add(element);
        }

        if (skill == null && !isFarStronger)
        {
            sentences.Add(Tov_Language.STR(Tov_SceneController.Instance.AutoPlay ? "value_lost_level" : "value_lost_skills"));
        }

        return string.Join(' ', sentences);
    }

    private static string DuelAdvice()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        bool isWar = Tov_SceneController.Instance.sceneGameType == Tov_SceneGameType.War;
        int own = SquadRules.Power((isWar ? PlayerSquad.War : PlayerSquad.Arena).Heroes);
        int rival = isWar ? player.guildWarManager.battleEnemyInfo?.battlePoint ?? 0 : player.PvpManager.matchPlayer?.powerScore ?? 0;
        return rival > own * FarStronger
            ? Tov_Language.STR("value_lost_stronger", Format.Number(rival), Format.Number(own))
            : Tov_Language.STR("value_lost_leader");
    }

    /// <summary>
    /// Names the element that beats the boss or, without one, most of the enemies who are left. A squad that is mostly of that element already reads nothing.
    /// </summary>
    private static string? ElementThatHelps(Tov_Soldier_Hero? boss, int[] squad)
    {
        int[] enemies = [.. Units.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO).Select(static hero => hero.unit.id)];
        Tov_Nation better = Tov_Soldier_Hero.Against(boss?.unit.nation ?? SquadElements.Main(enemies));
        if (better == Tov_Nation.NONE || SquadElements.Main(squad) == better)
        {
            return null;
        }

        return boss == null
            ? SquadElements.Weakness(enemies)
            : Tov_Language.STR("value_lost_element", SquadElements.Name(better), HeroPortrait.Name(boss.unit.id));
    }
}
