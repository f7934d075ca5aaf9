namespace Hollin.TovRPG;

/// <summary>The expedition of one chapter. It keeps its heroes while it is at home.</summary>
public sealed class Tov_ExploreInfo
{
    /// <summary>The values of <see cref="status"/>. With <see cref="Back"/> the reward waits. Client and server both use them.</summary>
    public const int AtHome = 0, Away = 1, Back = 2;

    /// <summary>The server's key of the expedition, which requests name.</summary>
    public int idx;

    /// <summary>The chapter, counted from 1.</summary>
    public int chapter;

    /// <summary>The chosen length, by its place in the chapter's list, counted from 1. It is 0 before the first start.</summary>
    public int type;

    /// <summary>The sheet of the table. Only the first one is used, so it is always 0. Reserved: nothing reads it.</summary>
    public int mode;

    /// <summary>The keys of the heroes. A number below 1 is an empty place.</summary>
    public int[] slot = new int[ExpeditionRules.TeamSize];

    /// <summary>The expedition's state when the server last told it.</summary>
    public int status;

    /// <summary>The time at which the heroes come back.</summary>
    public DateTime endTime;

    /// <summary>What each leg of the road brings.</summary>
    public Reward[] rewards = new Reward[3];

    /// <summary>Whether the expedition is away, or back with a reward that hasn't been collected.</summary>
    public bool HasSetOut => status != AtHome;

    /// <summary>The heroes by place; an empty place is null.</summary>
    public Tov_InvenHeroData?[] Heroes => [.. slot.Select(Tov_UserInfo.Instance.heroInven.GetItem)];

    /// <summary>Whether the heroes are back. The device's clock may know it before the server has said so.</summary>
    public bool IsBack(DateTime now)
    {
        bool isTimeOver = HasSetOut && endTime <= now;
        return isTimeOver || status >= Back;
    }

    /// <summary>Takes over the server's row.</summary>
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

    /// <summary>An item and its count. Item 0 is none.</summary>
    public readonly record struct Reward(int type, int count);
}
