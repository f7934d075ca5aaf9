namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Puts a piece on a hero or takes it off. The answer has the hero's new strength.</summary>
public class Tov_NetEquipmentEquip() : Tov_NetRequest<Tov_NetEquipmentEquip.userData, Tov_NetEquipmentEquip.ResultInfo>("user/equip/equip")
{
    public class userData
    {
        /// <summary>The key of the piece.</summary>
        public int idx;

        /// <summary>The place on the hero: 1 weapon, 2 armour, 3 helmet, 4 ring.</summary>
        public int slot;

        /// <summary>The key of the hero.</summary>
        public int user_general_idx;

        /// <summary>What to do with the piece: 0 puts it on, 1 takes it off.</summary>
        public int release;
    }

    public class ResultInfo { public int idx, slot, user_general_idx, battle_point; }
}

/// <summary>Takes off everything that a hero wears.</summary>
public class Tov_NetEquipAllRelease() : Tov_NetRequest<Tov_NetEquipAllRelease.userData, Tov_NetEquipAllRelease.ResultInfo>("user/equip/all_unmount")
{
    public class userData { public int user_general_idx; }
    public class ResultInfo { public int battle_point, user_general_idx; }
}

/// <summary>Locks a piece, so that it can't be sold or used up, or unlocks it.</summary>
public class Tov_NetEquipLock() : Tov_NetRequest<Tov_NetEquipLock.userData, NoData>("user/equip/lock")
{
    public class userData { public int idx, is_lock; }
}

/// <summary>Sells pieces for gold.</summary>
public class Tov_NetEquipSell() : Tov_NetRequest<Tov_NetEquipSell.userData, Tov_NetEquipSell.ResultInfo>("user/equip/sell")
{
    public class userData { public int[] equip_idx_list; }
    public class ResultInfo { public int now_money; }
}

/// <summary>Clears the mark of a new piece.</summary>
public class Tov_NetEquipConfirm() : Tov_NetRequest<Tov_NetEquipConfirm.userData, NoData>("user/equip/confirm")
{
    public class userData { public int idx; }
}

/// <summary>Clears the marks of all new pieces.</summary>
public class Tov_NetEquipConfirmAll() : Tov_NetRequest<NoData>("user/equip/confirm/all");

/// <summary>Upgrades a piece. The listed other pieces are used up, whether it succeeds or not.</summary>
public class Tov_NetEquipLevelUp() : Tov_NetRequest<Tov_NetEquipLevelUp.userData, Tov_NetEquipLevelUp.ResultInfo>("user/equip/reinforce")
{
    public class userData { public int equip_idx; public int[] idx_list; }
    public class ResultInfo { public int is_success; public UserEquipData? equip_info; public int now_money; }
}

/// <summary>Crafts <c>cnt</c> pieces of one grade. The item is the material of that grade.</summary>
public class Tov_NetEquipMake() : Tov_NetRequest<Tov_NetEquipMake.userData, Tov_NetEquipMake.ResultInfo>("user/equip/production")
{
    public class userData { public int cnt, item_type; }
    public class ResultInfo { public UserEquipData[] equip_list; public UserItemData? user_item; public int now_money; }
}

/// <summary>
/// Combines pieces of one grade into a new one. The answer's gauges, for the grades from the lowest on, tell how near a sure success is.
/// </summary>
public class Tov_NetEquipComposition() : Tov_NetRequest<Tov_NetEquipComposition.userData, Tov_NetEquipComposition.ResultInfo>("user/equip/compose")
{
    /// <summary>The grade, from 0, and the keys of the pieces.</summary>
    public class userData { public int rare; public int[] idx_list; }

    public class ResultInfo
    {
        /// <summary>Whether the new piece is of the next grade.</summary>
        public bool is_success;

        public UserEquipData? equip_info;
        public int equip_compose_d_mileage, equip_compose_c_mileage, equip_compose_b_mileage, equip_compose_a_mileage;
    }
}

/// <summary>Asks for the completed entries of the equipment book. Each has its key, its piece's id in the table, and the reward: 0 until it is claimed.</summary>
public class Tov_NetEquipCollectionList() : Tov_NetRequest<Tov_NetEquipCollectionList.ResultInfo>("user/equip/book/list")
{
    public class ResultInfo { public UserEquipBookData[] UserEquipBook; }
    public class UserEquipBookData { public int idx, equip_tid, reward; }
}

/// <summary>Takes the reward of an entry of the equipment book.</summary>
public class Tov_NetEquipCollectionReward() : Tov_NetRequest<Tov_NetEquipCollectionReward.userData, NoData>("user/equip/book/reward")
{
    public class userData { public int idx; }
}

/// <summary>Buys more room for equipment. It sends the present size, and gets the next one and the gems that are left.</summary>
public class Tov_NetTreasureInvenUpgrade()
    : Tov_NetRequest<Tov_NetTreasureInvenUpgrade.userData, Tov_NetTreasureInvenUpgrade.ResultInfo>("user/treasure/iven/upgrade", OnFailure.Nothing)
{
    public class userData { public int max_treasure_inven; }
    public class ResultInfo { public int cash_count, max_treasure_inven; }
}

/// <summary>Sells some of a material. The answer has what is left of it, and the player's gold.</summary>
public class Tov_NetMaterialSell() : Tov_NetRequest<Tov_NetMaterialSell.userData, Tov_NetMaterialSell.ResultInfo>("user/treasure/piece/sell")
{
    public class userData { public int piece_key, piece_count; }
    public class ResultInfo { public int piece_key, piece_count, money_count; }
}
