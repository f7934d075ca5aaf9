namespace Hollin.TovRPG;

/// <summary>The player's expeditions, at most one a chapter.</summary>
public sealed class Tov_ExploreManager
{
    /// <summary>Expeditions at the same time.</summary>
    public const int maxCount = 3;

    public List<Tov_ExploreInfo> exploreInfos = [];

    /// <summary>Those that are away or wait with a reward.</summary>
    public int exploreCount;

    /// <param name="chapter">From 1.</param>
    public Tov_ExploreInfo? GetInfo(int chapter) => exploreInfos.Find(info => info.chapter == chapter);

    public void ResetInfo(IEnumerable<UserExploreInfo> list)
    {
        exploreInfos.Clear();
        foreach (UserExploreInfo row in list)
        {
            var info = new Tov_ExploreInfo();
            info.Set(row);
            exploreInfos.Add(info);
        }
    }
}

public sealed class Tov_ExploreInfo
{
    public int idx;
    public int chapter;

    /// <summary>Which of the chapter's expeditions, from 1.</summary>
    public int type;

    public int mode;

    /// <summary>Keys of heroes; below 1 is an empty place.</summary>
    public int[] slot = new int[3];

    /// <summary>0 at home, 1 away, 2 back with a reward.</summary>
    public int status;

    public DateTime endTime;
    public Reward[] rewards = new Reward[3];

    public void Set(UserExploreInfo row)
    {
        idx = row.idx;
        chapter = row.chapter_no;
        mode = row.mode - 1;
        type = row.type;
        slot = [row.general_key_1, row.general_key_2, row.general_key_3];
        rewards =
        [
            new(row.reward_type_1, row.reward_cnt_1),
            new(row.reward_type_2, row.reward_cnt_2),
            new(row.reward_type_3, row.reward_cnt_3),
        ];
        endTime = Wire.ReadTime(row.reward_date);
        status = row.reward_status;
    }

    /// <summary>An item, 0 for none, and how many.</summary>
    public readonly record struct Reward(int type, int count);
}
