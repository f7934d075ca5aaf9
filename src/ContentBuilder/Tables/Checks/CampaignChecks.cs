using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of the campaign, the player's levels, the weekday dungeon, expeditions, sounds and tips.</summary>
internal sealed class CampaignChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int DifficultyCount = Tov_WeekDungeonManager.Difficulties;

    /// <summary>What can drop something: four kinds of things that break, and beaten heroes.</summary>
    private const int Droppers = 5;

    protected override void Check()
    {
        Stages();
        Drops();
        PlayerLevels();
        WeekDungeons();
        Expeditions();
        Sounds();
        MustHave<TipMessage>(Tables.Get<TipMessage>().Rows().Count > 0, "has a tip");
    }

    private void Stages()
    {
        List<ScenarioData.Sheet> chapters = Tables.Get<ScenarioData>().sheets;
        MustHave<ScenarioData>(
            chapters.Count == Tov_Data.Chapters && chapters.TrueForAll(static chapter => chapter.list.Count == Tov_Data.StagesInChapter),
            "has 15 chapters of 8 stages");
        CountsUp([.. chapters.SelectMany(static chapter => chapter.list)], static stage => stage.stage, from: 1);
    }

    private void Drops()
    {
        List<DropItem.Sheet> drops = Tables.Get<DropItem>().sheets;
        MustHave<DropItem>(
            drops.Count == Droppers && drops.TrueForAll(static sheet => sheet.list.Count == Tov_Data.Chapters),
            "has five sheets, each with all chapters");
        foreach (DropItem.Sheet sheet in drops)
        {
            CountsUp(sheet.list, static row => row.chapter, from: 1);
            int? kinds = sheet.list.FirstOrDefault()?.chance.Length;
            sheet.list.ForEach(row => Must(row.chance.Sum() > 0 && row.chance.Length == kinds, row, "something must drop, of the same kinds in each chapter"));
        }
    }

    private void PlayerLevels()
    {
        double total = 0;
        foreach (UserLevelData.Param level in Tables.Get<UserLevelData>().Rows())
        {
            total += level.exp;
            Must(level.exp > 0 && level.totalexp == total, level, $"totalexp is {total} here");
            Must(level.reward.Length > 0 && level.rewardCount.Length == level.reward.Length, level, "every level brings something");
        }
    }

    private void WeekDungeons()
    {
        List<WeekDungeonInfo.Param> dungeons = Tables.Get<WeekDungeonInfo>().Rows();
        CountsUp(dungeons, static dungeon => dungeon.id, from: 1);
        foreach (WeekDungeonInfo.Param dungeon in dungeons)
        {
            Must(
                new[] { dungeon.reward, dungeon.rewardCount, dungeon.bossLevel, dungeon.power }.All(static list => list.Length == DifficultyCount),
                dungeon,
                "lists have five difficulties");
        }

        List<WeekDungeonData.Param> days = Tables.Get<WeekDungeonData>().Rows();
        MustHave<WeekDungeonData>(days.Count == 7, "has seven days");
        CountsUp(days, static day => day.day, from: 1);
        foreach (WeekDungeonData.Param day in days)
        {
            Must(day.dungeonId is [> 0, ..], day, "the first panel shows a dungeon");
            Must(day.bonus.Length == DifficultyCount && day.bonusCount.Length == DifficultyCount, day, "bonus and bonusCount have five difficulties");
        }
    }

    private void Expeditions()
    {
        List<ExploreData.Param> expeditions = Tables.Get<ExploreData>().Rows();
        int chapter = 0;
        foreach (IGrouping<int, ExploreData.Param> group in expeditions.GroupBy(static row => row.chapter))
        {
            Must(group.Key == ++chapter, group.First(), "chapters follow each other without gaps");
            CountsUp([.. group], static row => row.type, from: 1);
        }

        foreach (ExploreData.Param row in expeditions)
        {
            Must(row.time.Length == 3 && row.time.Sum() == row.totalTime, row, "three legs make up totalTime");
            Must(row.condition.Length == 4, row, "condition has four places");
            Must(row.rewardCount.Length == row.reward.Length, row, "each reward has its count");
        }
    }

    private void Sounds()
    {
        List<SoundList.Param> sounds = [.. Tables.Get<SoundList>().sheets.SelectMany(static sheet => sheet.list)];
        Unique(sounds, static sound => sound.id);
        sounds.ForEach(sound => Must(sound.maxplay > 0 && sound.filename.Length > 0, sound, "a sound has a clip and may play"));
    }
}
