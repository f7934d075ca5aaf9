namespace Hollin.TovRPG;

/// <summary>Puts a piece on a hero or takes it off. Slots count from 1, and a release of 0 puts it on.</summary>
public class Tov_NetEquipmentEquip() : Tov_NetRequest<Tov_NetEquipmentEquip.userData, Tov_NetEquipmentEquip.ResultInfo>("user/equip/equip")
{
    public class userData { public int idx, slot, user_general_idx, release; }
    public class ResultInfo { public int idx, slot, user_general_idx, battle_point; }
}

/// <summary>Takes all equipment off a hero.</summary>
public class Tov_NetEquipAllRelease() : Tov_NetRequest<Tov_NetEquipAllRelease.userData, Tov_NetEquipAllRelease.ResultInfo>("user/equip/all_unmount")
{
    public class userData { public int user_general_idx; }
    public class ResultInfo { public int battle_point, user_general_idx; }
}

/// <summary>Protects a piece from being used up, or no longer does.</summary>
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

/// <summary>Clears the mark of one new piece.</summary>
public class Tov_NetEquipConfirm() : Tov_NetRequest<Tov_NetEquipConfirm.userData, NoData>("user/equip/confirm")
{
    public class userData { public int idx; }
}

/// <summary>Clears the mark of all new pieces.</summary>
public class Tov_NetEquipConfirmAll() : Tov_NetRequest<NoData>("user/equip/confirm/all");

/// <summary>Upgrades a piece. The listed other pieces are used up, whether it succeeds or not.</summary>
public class Tov_NetEquipLevelUp() : Tov_NetRequest<Tov_NetEquipLevelUp.userData, Tov_NetEquipLevelUp.ResultInfo>("user/equip/reinforce")
{
    public class userData { public int equip_idx; public int[] idx_list; }
    public class ResultInfo { public int is_success; public UserEquipData? equip_info; public int now_money; }
}

/// <summary>Crafts a piece. The item is the material of the grade that the player wants.</summary>
public class Tov_NetEquipMake() : Tov_NetRequest<Tov_NetEquipMake.userData, Tov_NetEquipMake.ResultInfo>("user/equip/production")
{
    public class userData { public int cnt, item_type; }
    public class ResultInfo { public UserEquipData[] equip_list; public UserItemData? user_item; public int now_money; }
}

/// <summary>Combines pieces of one rarity into a new one.</summary>
public class Tov_NetEquipComposition() : Tov_NetRequest<Tov_NetEquipComposition.userData, Tov_NetEquipComposition.ResultInfo>("user/equip/compose")
{
    public class userData { public int rare; public int[] idx_list; }

    public class ResultInfo
    {
        public bool is_success;
        public UserEquipData? equip_info;
        public int equip_compose_d_mileage, equip_compose_c_mileage, equip_compose_b_mileage, equip_compose_a_mileage;
    }
}

/// <summary>Asks for the completed entries of the equipment book. A reward of 0 is still to be claimed.</summary>
public class Tov_NetEquipCollectionList() : Tov_NetRequest<Tov_NetEquipCollectionList.ResultInfo>("user/equip/book/list")
{
    public class ResultInfo { public UserEquipBookData[] UserEquipBook; }
    public class UserEquipBookData { public int idx, equip_tid, reward; }
}

/// <summary>Claims the reward of an entry of the equipment book.</summary>
public class Tov_NetEquipCollectionReward() : Tov_NetRequest<Tov_NetEquipCollectionReward.userData, NoData>("user/equip/book/reward")
{
    public class userData { public int idx; }
}

/// <summary>Buys more room for equipment. It sends the present size and gets the next one.</summary>
public class Tov_NetTreasureInvenUpgrade()
    : Tov_NetRequest<Tov_NetTreasureInvenUpgrade.userData, Tov_NetTreasureInvenUpgrade.ResultInfo>("user/treasure/iven/upgrade", OnFailure.Nothing)
{
    public class userData { public int max_treasure_inven; }
    public class ResultInfo { public int cash_count, max_treasure_inven; }
}

/// <summary>Sells materials for gold.</summary>
public class Tov_NetMaterialSell() : Tov_NetRequest<Tov_NetMaterialSell.userData, Tov_NetMaterialSell.ResultInfo>("user/treasure/piece/sell")
{
    public class userData { public int piece_key, piece_count; }
    public class ResultInfo { public int piece_key, piece_count, money_count; }
}
