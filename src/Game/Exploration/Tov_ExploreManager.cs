using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The player's expeditions, at most one a chapter.</summary>
public sealed class Tov_ExploreManager
{
    /// <summary>The highest number of expeditions at the same time.</summary>
    public const int maxCount = 3;

    public List<Tov_ExploreInfo> exploreInfos = [];

    /// <summary>The number of expeditions that are away or wait with a reward.</summary>
    public int exploreCount => exploreInfos.Count(static info => info.HasSetOut);

    /// <summary>Whether heroes have come back whose reward waits.</summary>
    public bool IsAnyBack => exploreInfos.Exists(static info => info.IsBack(Stage.Current.Clock.Now));

    /// <param name="chapter">The chapter, counted from 1.</param>
    public Tov_ExploreInfo? GetInfo(int chapter) => exploreInfos.Find(info => info.chapter == chapter);

    /// <summary>Makes all records anew. A screen that shows an old one has to be filled again.</summary>
    public void ResetInfo(IEnumerable<UserExploreInfo> list)
    {
        exploreInfos.Clear();
        foreach (UserExploreInfo row in list)
        {
            Take(row);
        }
    }

    /// <summary>Brings the records up to date, and keeps those that a screen may be showing.</summary>
    public void Renew(Tov_NetExploreInfo.ResultInfo answer) => Array.ForEach(answer.explore_list, row => Take(row));

    /// <summary>Copies the server's row into its chapter's record, which is made if there is none.</summary>
    public Tov_ExploreInfo Take(UserExploreInfo row)
    {
        Tov_ExploreInfo? info = GetInfo(row.chapter_no);
        if (info == null)
        {
            info = new Tov_ExploreInfo();
            exploreInfos.Add(info);
        }

        info.Set(row);
        return info;
    }

    /// <summary>Begins an expedition: its heroes are busy, and the device will remind the player when they are back.</summary>
    public void Depart(UserExploreInfo row)
    {
        Tov_ExploreInfo info = Take(row);
        MarkHeroes(info, isAway: true);
        Tov_GameManager.Instance.ZPSDK.RegisterAlarm(
            AlarmNumber.Expeditions + info.chapter,
            (long)(info.endTime - Stage.Current.Clock.Now).TotalMilliseconds,
            Tov_Language.STR("push_explore_complete_title"),
            Tov_Language.STR("push_explore_complete_notice"));
    }

    /// <summary>Ends an expedition whose reward was collected, or which was called back.</summary>
    public void Return(UserExploreInfo row)
    {
        // The heroes are freed first, because the row no longer names one who has joined a battle squad meanwhile.
        if (GetInfo(row.chapter_no) is { } away)
        {
            MarkHeroes(away, isAway: false);
        }

        Take(row);

        // This asks the device itself, because the publisher's service can set alarms but not cancel them.
        Stage.Current.Device.Alarms.Cancel(AlarmNumber.Expeditions + row.chapter_no);
    }

    private static void MarkHeroes(Tov_ExploreInfo info, bool isAway) => Array.ForEach(info.Heroes, hero => hero?.isExplore = isAway);
}
