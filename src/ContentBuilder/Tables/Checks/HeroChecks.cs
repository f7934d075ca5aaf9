using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of heroes, their skills and their old friends.</summary>
internal sealed class HeroChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    /// <summary>
    /// The ids of heroes whom the intro, the guides, a new account and battles without a server need. 9005 and 9006 lead the guild raid, and 9014 leads the
    /// enemies of the intro.
    /// </summary>
    private static readonly int[] WantedHeroes = [1001, 1012, 2005, 2011, 2017, 3001, 3002, 3006, 4006, 4010, 9005, 9006, 9014];

    /// <summary>
    /// Passive skills that must hear of the end of an attack. Only a hero who fights at close range tells it, and only to the first passive skill: see <see
    /// cref="Tov_PassiveSkill.PassiveEnd"/>.
    /// </summary>
    private static readonly int[] CloseFirstPassives = [2001, 2013, 2015, 2019, 2026];

    /// <summary>Passive skills whose damage follows from the target's health. They would decide every raid.</summary>
    private static readonly int[] BannedPassives = [2012, 2019];

    protected override void Check()
    {
        List<CharacterData.Param> heroes = Tables.Get<CharacterData>().Rows();
        Unique(heroes, static hero => hero.Id);
        foreach (int id in WantedHeroes)
        {
            MustHave<CharacterData>(heroes.Exists(hero => hero.Id == id), $"has hero {id}");
        }

        int[] bands = heroes[0].maxLevel;
        Must(bands.SequenceEqual(bands.Order()) && bands.Length == (2 * Grades), heroes[0], "level bands are ten and rise");
        foreach (SkillInfo.Param skills in Tables.Get<SkillInfo>().Rows())
        {
            CheckSkills(heroes.Find(row => row.Id == skills.characterId), skills);
        }

        Friends(bands.Length);
        GradedValues();
    }

    private void CheckSkills(CharacterData.Param? hero, SkillInfo.Param skills)
    {
        Must(skills.leaderSkillId.Length == 2, skills, "a hero has two leader skills");
        Must(
            !BannedPassives.Contains(skills.passiveSkillId) && !BannedPassives.Contains(skills.passive2SkillId),
            skills,
            "nobody may have this passive skill");
        Must(
            !CloseFirstPassives.Contains(skills.passive2SkillId),
            skills,
            $"passive skill {skills.passive2SkillId} works in the first place only");
        Must(
            hero?.range <= SquadRules.CloseRange || !CloseFirstPassives.Contains(skills.passiveSkillId),
            skills,
            $"passive skill {skills.passiveSkillId} is for close fighters");
        Must(
            hero?.range <= SquadRules.CloseRange || !WaitsForStrike(skills.passive2SkillId),
            skills,
            $"passive skill {skills.passive2SkillId} works in the first place only, since the hero fights from afar");
    }

    /// <summary>Whether a passive skill acts when a strike hits. A shot lets only the hero's first passive skill do that.</summary>
    private static bool WaitsForStrike(int passive) =>
        typeof(TriggeredPassive).Assembly.GetType($"{typeof(TriggeredPassive).Namespace}.Tov_Skill_{passive}") is { } type
        && Activator.CreateInstance(type) is TriggeredPassive { Trigger: Tov_PassiveCheckType.Strike };

    private void Friends(int bands)
    {
        foreach (relationData.Param friends in Tables.Get<relationData>().Rows())
        {
            Must(
                friends.relationId.Length == 4 && !friends.relationId.Contains(friends.heroId),
                friends,
                "a hero has four friends other than itself");
        }

        relationAbilityData gains = Tables.Get<relationAbilityData>();
        MustHave<relationAbilityData>(gains.sheets.Count == 5, "has a sheet for each rarity of a friend up to S");
        foreach (relationAbilityData.Sheet sheet in gains.sheets)
        {
            CountsUp(sheet.list, static row => row.relationId, from: 1);
            sheet.list.ForEach(row => Must(row.grade.Length == bands, row, "grade has an entry for each level band"));
        }
    }

    /// <summary>Checks the lists that have an entry for each grade of a hero.</summary>
    private void GradedValues()
    {
        foreach (GradeUpMaterial.Param cost in Tables.Get<GradeUpMaterial>().Rows())
        {
            Must(cost.mcount.Length == Grades && cost.cost.Length == Grades, cost, "mcount and cost have five entries");
        }

        foreach (ActiveSkillInfo.Param skill in Tables.Get<ActiveSkillInfo>().Rows())
        {
            Must(skill.coolTime.Length == Grades && skill.value.Length == Grades, skill, "coolTime and value have five entries");
        }

        foreach (SkillData.Param skill in Tables.Get<SkillData>().sheets.SelectMany(static sheet => sheet.list))
        {
            Must(skill.value.Length == Grades, skill, "value has five entries");
            bool isInOrder = skill.value.SequenceEqual(skill.value.Order()) || skill.value.SequenceEqual(skill.value.OrderDescending());
            Must(isInOrder, skill, "value never turns back from grade to grade");
        }
    }
}
