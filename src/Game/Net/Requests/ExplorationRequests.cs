namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for all expeditions whose heroes were ever chosen.</summary>
public class Tov_NetExploreInfo() : Tov_NetRequest<Tov_NetExploreInfo.ResultInfo>("user/scenario/explore/info")
{
    public class ResultInfo { public UserExploreInfo[] explore_list; }
}

/// <summary>Saves the heroes of a chapter's expedition, by their keys. The mode is always 1.</summary>
public class Tov_NetExploreSlotSet() : Tov_NetRequest<Tov_NetExploreSlotSet.userData, Tov_NetExploreSlotSet.ResultInfo>("user/scenario/explore/slot")
{
    public class userData { public int chapter_no, mode, slot1, slot2, slot3; }
    public class ResultInfo { public UserExploreInfo? explore_info; }
}

/// <summary>Sends an expedition away. <see cref="UserExploreInfo"/> explains its key and its type.</summary>
public class Tov_NetExploreStart() : Tov_NetRequest<Tov_NetExploreStart.userData, Tov_NetExploreStart.ResultInfo>("user/scenario/explore/go")
{
    public class userData { public int explore_key, type; }
    public class ResultInfo { public UserExploreInfo? explore_info; public int now_ticket; }
}

/// <summary>Takes what an expedition has brought back.</summary>
public class Tov_NetExploreReward() : Tov_NetRequest<Tov_NetExploreReward.userData, Tov_NetExploreReward.ResultInfo>("user/scenario/explore/reward")
{
    public class userData { public int explore_key; }
    public class ResultInfo { public UserExploreInfo? explore_info; }
}

/// <summary>Calls an expedition back before its time. It brings nothing.</summary>
public class Tov_NetExploreCancel() : Tov_NetRequest<Tov_NetExploreCancel.userData, Tov_NetExploreCancel.ResultInfo>("user/scenario/explore/cancel")
{
    public class userData { public int explore_key; }
    public class ResultInfo { public UserExploreInfo? explore_info; }
}
