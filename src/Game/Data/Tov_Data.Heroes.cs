namespace Hollin.TovRPG;

// Heroes, their skills and their growth.
public sealed partial class Tov_Data
{
    private const int LastFriendSheet = 4;

    private CharacterData? characters;
    private SkillData? skills;
    private SkillInfo? heroSkills;
    private ActiveSkillInfo? activeSkills;
    private PromotionInfo? promotionInfo;
    private GradeUpMaterial? gradeUps;
    private OverpowerData? overPowers;
    private DecompositionData? decompositions;
    private HeroCompositionData? heroCompositionData;
    private relationData? relationData;
    private relationAbilityData? relationAbilityData;
    private HeroMessage? heroMessageData;
    private CollectionBookData? collectionData;

    public CharacterData.Param? GetHeroParam(int heroId) =>
        Table(ref characters).ById(sheet: 0, heroId, static row => row.Id);

    /// <summary>
    /// The band of a hero's level, from 0. All heroes have the same bands, which the first row sets. Unlike the other look-ups, this one never loads its
    /// table: until <see cref="GetHeroParam"/> has done so, each level is in band 0.
    /// </summary>
    /// <param name="level">From 0.</param>
    public int HeroLevelGrade(int level)
    {
        int[] ends = characters?.Rows().At(0)?.maxLevel ?? [];
        int band = 0;
        while (band < ends.Length && ends[band] <= level)
        {
            band++;
        }

        return band;
    }

    public SkillInfo.Param? GetHeroSkillParam(int heroId) =>
        Table(ref heroSkills).Rows().First(heroId, static (row, id) => row.characterId == id);

    /// <param name="skillId">The skill.</param>
    /// <param name="skillType"><see cref="SkillData.Leader"/> or <see cref="SkillData.Passive"/>.</param>
    public SkillData.Param? GetSkillParam(int skillId, int skillType) =>
        Table(ref skills).Rows(skillType).First(skillId, static (row, id) => row.id == id);

    public ActiveSkillInfo.Param? GetActiveSkillParam(int skillId) =>
        Table(ref activeSkills).Rows().First(skillId, static (row, id) => row.id == id);

    /// <param name="worth">Rarity, from 0.</param>
    /// <param name="type">The sheet. All rarities stand in sheet 0.</param>
    public PromotionInfo.Param? GetPromotionParam(int worth, int type) =>
        Table(ref promotionInfo).Rows(type).First(worth, static (row, key) => row.worth == key);

    /// <param name="worth">Rarity, from 0.</param>
    public GradeUpMaterial.Param? GetGradeUpParam(int worth) =>
        Table(ref gradeUps).Rows().First(worth, static (row, key) => row.worth == key);

    /// <param name="heroId">The hero.</param>
    /// <param name="level">The step, from 0.</param>
    public OverpowerData.Param? GetOverPowerParam(int heroId, int level) =>
        Table(ref overPowers).ById(level, heroId, static row => row.heroId);

    /// <param name="worth">Rarity, from 0.</param>
    /// <param name="grade">From 0.</param>
    public DecompositionData.Param? GetDecompositionData(int worth, int grade) =>
        Table(ref decompositions).Rows(worth).First(grade, static (row, key) => row.garde == key);

    public List<HeroCompositionData.Param> GetHeroCompostionData() => Table(ref heroCompositionData).Rows();

    public relationData.Param? GetRelationData(int heroId) =>
        Table(ref relationData).ById(sheet: 0, heroId, static row => row.heroId);

    /// <param name="worth">Rarity of the friend, from 0. The two best ones share the last sheet.</param>
    /// <param name="id">Place among the friends, from 1.</param>
    public relationAbilityData.Param? GetRelationAbilityData(int worth, int id) =>
        Table(ref relationAbilityData).Rows(Math.Min(worth, LastFriendSheet)).First(id, static (row, key) => row.relationId == key);

    /// <summary>The key of something that the hero says on an occasion, or an empty text.</summary>
    /// <param name="heroId">Who speaks.</param>
    /// <param name="state">The occasion: 0 casting a skill, 1 entering a battle, 2 being beaten, 3 standing in the lobby.</param>
    public string GetRandomHeroMessage(int heroId, int state)
    {
        HeroMessage.Param? row = Table(ref heroMessageData).Rows(state).First(heroId, static (row, id) => row.heroId == id);
        string[] lines = row?.message ?? [];
        return lines.Length > 0 ? lines[Stage.Random.Next(lines.Length)] : "";
    }

    /// <param name="type"><see cref="CollectionBookData.Heroes"/> or <see cref="CollectionBookData.Equipment"/>.</param>
    public CollectionBookData.Param[] GetCollectionBookData(int type) => [.. Table(ref collectionData).Rows(type)];

    /// <summary>Lets the table go, since the two collections keep what they need of it.</summary>
    public void RemoveCollectionBookData() => collectionData = null;
}
