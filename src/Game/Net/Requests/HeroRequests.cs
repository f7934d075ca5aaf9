using Stagecraft;

namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for all heroes of the player. They replace those that the client has.</summary>
public class Tov_NetHeroList() : Tov_NetRequest<Tov_NetHeroList.ResultInfo>("user/general/list")
{
    public class ResultInfo { public UserGeneralData[] UserGeneral; }

    protected override bool TakeAnswer()
    {
        SetHeroInven();
        return true;
    }

    private void SetHeroInven()
    {
        Tov_Inventory_Hero heroes = Tov_UserInfo.Instance.heroInven;
        heroes.Clear();
        heroes.AddHeroes(resultInfo.UserGeneral);
    }
}

/// <summary>Raises a hero's level for elixir and gold. The answer says how much of each is left.</summary>
public class Tov_NetLevelUp() : Tov_NetRequest<Tov_NetLevelUp.userData, Tov_NetLevelUp.ResultInfo>("user/general/level/up", OnFailure.Nothing)
{
    /// <summary>The hero's key, and how much elixir to use.</summary>
    public class userData { public int general_idx, material_cnt; }
    public class ResultInfo { public UserGeneralData? general_info; public int now_money, item_cnt; }
}

/// <summary>Promotes a hero for stones of its element. The answer has the counts that are left.</summary>
public class Tov_NetGradeUp() : Tov_NetRequest<Tov_NetGradeUp.userData, Tov_NetGradeUp.ResultInfo>("user/general/grade/up")
{
    public class userData { public int general_idx; public UserItemData[] material_list; }
    public class ResultInfo { public UserGeneralData? general_info; public UserItemData[] item_list; public int now_money; }
}

/// <summary>Overpowers a hero, which takes stones of its element and uses up one copy of it. What the copy wore stays with the player.</summary>
public class Tov_NetOverPowerUp() : Tov_NetRequest<Tov_NetOverPowerUp.userData, Tov_NetOverPowerUp.ResultInfo>("user/general/limit/up")
{
    public class userData { public int general_idx; public int[] idx_list; }

    public class ResultInfo
    {
        public UserGeneralData? general_info;
        public int[] unmount_equip_list;

        /// <summary>The stones that are left, and which ones they are.</summary>
        public int now_item_cnt, sub_item_type;
    }
}

/// <summary>
/// Combines heroes of one rarity into a new one. The answer's gauges, for the rarities from the lowest on, tell how near a sure success is.
/// </summary>
public class Tov_NetHeroComposition() : Tov_NetRequest<Tov_NetHeroComposition.userData, Tov_NetHeroComposition.ResultInfo>("user/general/compose")
{
    /// <summary>The rarity, from 0, and the keys of the heroes.</summary>
    public class userData { public int rare; public int[] general_list; }

    public class ResultInfo
    {
        /// <summary>Whether the new hero is of the next rarity.</summary>
        public bool is_success;

        public UserGeneralData? general_info;
        public int general_compose_d_mileage, general_compose_c_mileage, general_compose_b_mileage, general_compose_a_mileage;

        /// <summary>Keys of what the heroes wore, which nobody wears now.</summary>
        public int[] unmount_equip_list;
    }
}

/// <summary>Retires heroes, who leave items behind. The answer counts what was gained, not the player's totals.</summary>
public class Tov_NetDecomposition() : Tov_NetRequest<Tov_NetDecomposition.userData, Tov_NetDecomposition.ResultInfo>("user/general/decomposition")
{
    public class userData { public int[] general_key_list; }
    public class ResultInfo { public ItemData[] item; public int[] unmount_equip_list; }
    public class ItemData { public int item_key, item_count; }
}

/// <summary>Locks a hero, who can't be given away then, or unlocks one.</summary>
public class Tov_NetHeroLock() : Tov_NetRequest<Tov_NetHeroLock.userData, NoData>("user/general/lock")
{
    public class userData { public int user_general_idx, is_lock; }
}

/// <summary>Clears the marks of all new heroes.</summary>
public class Tov_NetConfirmHero() : Tov_NetRequest<Tov_NetConfirmHero.ResultInfo>("user/general/confirm", OnFailure.Nothing)
{
    public class ResultInfo { public UserGeneralData[] UserGeneral; }

    /// <summary>Sends the request, and marks that in the log. The line is always "ssd = ", since the request has no data.</summary>
    public override void Request(int userKey)
    {
        Log.Info($"ssd = {data}");
        base.Request(userKey);
    }
}

/// <summary>Clears the mark of one new hero.</summary>
public class Tov_NetConfirmHeroTarget()
    : Tov_NetRequest<Tov_NetConfirmHeroTarget.userData, Tov_NetConfirmHeroTarget.ResultInfo>("user/general/confirm/target", OnFailure.Nothing)
{
    public class userData { public int user_general_idx; }
    public class ResultInfo { public UserGeneralData[] UserGeneral; }
}

/// <summary>Asks for the completed entries of the hero book. A reward of 0 is still to be claimed.</summary>
public class Tov_NetHeroCollectionList() : Tov_NetRequest<Tov_NetHeroCollectionList.ResultInfo>("user/general/book/list")
{
    public class ResultInfo { public UserGeneralBookData[] UserGeneralBook; }
    public class UserGeneralBookData { public int idx, general_key, reward; }
}

/// <summary>Takes the reward of an entry of the hero book.</summary>
public class Tov_NetHeroCollectionReward()
    : Tov_NetRequest<Tov_NetHeroCollectionReward.userData, Tov_NetHeroCollectionReward.ResultInfo>("user/general/book/reward")
{
    public class userData { public int idx; }
    public class ResultInfo { public int reward_type, general_key, reward_count; }

    /// <summary>The log names this request without "Tov_", unlike all others.</summary>
    protected override string Title => "NetHeroCollectionReward";
}

/// <summary>Buys more room for heroes. It sends the present size, and gets the next one and the gems that are left.</summary>
public class Tov_NetHeroInvenUpgrade()
    : Tov_NetRequest<Tov_NetHeroInvenUpgrade.userData, Tov_NetHeroInvenUpgrade.ResultInfo>("user/general/iven/upgrade", OnFailure.Nothing)
{
    public class userData { public int max_general_inven; }
    public class ResultInfo { public int cash_count, max_general_inven; }
}

/// <summary>Gets the hero that the main guide gives away. Here the key is the hero's id.</summary>
public class Tov_NetTutorialGotcha()
    : Tov_NetRequest<Tov_NetTutorialGotcha.userData, Tov_NetTutorialGotcha.ResultInfo>("user/general/acquire/particular")
{
    public class userData { public int general_key; }
    public class ResultInfo { public UserGeneralData[] UserGeneral; }
}

// The next three requests are for heroes who were captured in battle. No battle captures anybody. So the list is empty, and the server refuses
// the other two requests.

/// <summary>Asks for the player's captured heroes.</summary>
public class Tov_NetPrisonerList() : Tov_NetRequest<Tov_NetPrisonerList.ResultInfo>("user/general/prison/list")
{
    public class ResultInfo { public UserGeneralData[] prison_general_list; }
}

/// <summary>Reports a hero as captured. Here the key is its inventory key.</summary>
public class Tov_NetPrisonHero() : Tov_NetRequest<Tov_NetPrisonHero.userData, Tov_NetPrisonHero.ResultInfo>("user/general/prison/enter")
{
    public class userData { public int general_key; }
    public class ResultInfo { public UserGeneralData? prison_general_info; }
}

/// <summary>Frees a captured hero. Here the key is the hero's inventory key.</summary>
public class Tov_NetPrisonerRescue() : Tov_NetRequest<Tov_NetPrisonerRescue.userData, Tov_NetPrisonerRescue.ResultInfo>("user/general/prison/escape")
{
    public class userData { public int general_key; }
    public class ResultInfo { public UserGeneralData[] prison_general_list; }
}

/// <summary>
/// Raises the airship's lantern of an element: 0 fire, 1 light, 2 water, 3 dark. The answer has all levels, and the points that are left.
/// </summary>
public class Tov_NetFlyShipSkillUp() : Tov_NetRequest<Tov_NetFlyShipSkillUp.userData, Tov_NetFlyShipSkillUp.ResultInfo>("user/element/up")
{
    public class userData { public int type; }
    public class ResultInfo { public int fire, light, water, dark; public UserItemData? user_item; }
}

/// <summary>
/// Puts all four lanterns back to level 1 and refunds their points. The answer has the player's points, the number of such resets and the gems.
/// </summary>
public class Tov_NetFlyShipSkillReset() : Tov_NetRequest<Tov_NetFlyShipSkillReset.ResultInfo>("user/element/init")
{
    /// <summary><c>refund_type</c> is the item id of the airship's points.</summary>
    public class ResultInfo { public int refund_type, total_cnt, element_init_cnt, money_cnt; }
}
