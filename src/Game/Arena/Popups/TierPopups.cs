using Stagecraft;

namespace Hollin.TovRPG;

// Reserved: no screen opens these popups. The arena's menu shows a change of the tier with a Tov_PvpTierUp of its own, and gates bring no reward.

/// <summary>Tells the player about a higher tier.</summary>
public sealed class Tov_Popup_TierUp : Tov_Popup
{
    public Node tierMarkPos, btnBoard;
    public Text tierName, gateName;

    [State]
    public Tov_PvpInfo pvpInfo;

    public override void SetPopup()
    {
        ArenaTier.ShowMark(tierMarkPos, pvpInfo.tier);
        gateName.Value = Tov_Language.STR("value_popup_pvpgate_up", Format.Number(ArenaTier.Row(pvpInfo.tier).gate));
        tierName.Value = Tov_Language.STR_C("value_popup_pvptier_up", Ink.Name, ArenaTier.Name(pvpInfo.tier));
        btnBoard.SetActive(Tov_UserInfo.Instance.guildManager.guildInfo.guildId > 0);
    }

    /// <summary>Answers the button that would post the new tier on the guild's board. Guilds have no board.</summary>
    public void OnBoardMessage()
    {
        Popups.Toast(Tov_Language.STR(MessageKey.NoGuildBoard));
        btnBoard.SetActive(false);
    }
}

/// <summary>Tells the player about a lower tier.</summary>
public sealed class Tov_Popup_TierDown : Tov_Popup
{
    public Node tierMarkPos;
    public Text tierName;

    [State]
    public Tov_PvpInfo pvpInfo;

    public override void SetPopup()
    {
        ArenaTier.ShowMark(tierMarkPos, pvpInfo.tier);
        tierName.Value = Tov_Language.STR_C("value_popup_pvptier_down", Ink.Name, ArenaTier.Name(pvpInfo.tier))
            + Tov_Language.STR("value_popup_pvpgate_down", Format.Number(ArenaTier.Row(pvpInfo.tier).gate));
    }
}

/// <summary>Shows what the gate to the player's tier gives, in the arena or in the limit battle.</summary>
public sealed class Tov_Popup_PvpGateReward : Tov_Popup
{
    /// <summary>The box of the limit battle, and that of the arena.</summary>
    public Node[] reward = [];

    public override void SetPopup()
    {
        foreach ((int mode, Node panel) in reward.Index())
        {
            panel.Get<Tov_PvpGateReward>()?.SetReward(enabled: false, Tov_UserInfo.Instance.PvpManager.pvpInfo.tier - 1);
            panel.SetActive(mode == Tov_UserInfo.Instance.pvpMode);
        }
    }
}

/// <summary>The box of one gate.</summary>
public sealed class Tov_PvpGateReward : Component
{
    public Node enableEffect, redMark, tooltip;
    public Text rewardCount;

    /// <summary>The tier behind the gate, counted from 0.</summary>
    [State]
    public int index;

    [State]
    public bool enableGetReward;

    [State]
    public Action<int>? actionGetReward;

    /// <param name="enabled">Whether the player can take the reward.</param>
    /// <param name="index">The tier behind the gate, counted from 0.</param>
    public void SetReward(bool enabled, int index)
    {
        enableGetReward = enabled;
        this.index = index;
        Node.SetActive(true);
        enableEffect.SetActive(enabled);
        redMark.SetActive(enabled);

        // Most columns of this table are about searches for an opponent. In the one with the rewards, the rows are the tiers.
        PvpInfoData.Param[] gates = Tov_Data.Instance.GetPvpInfoData(Tov_UserInfo.Instance.pvpMode);
        rewardCount.Value = Format.Count(gates[Math.Clamp(index, 0, gates.Length - 1)].gateReward);
    }

    public void GetReward()
    {
        if (enableGetReward)
        {
            tooltip.SetActive(false);
            actionGetReward?.Invoke(index);
        }
    }

    /// <summary>Reserved: nothing calls it.</summary>
    public void AlreadyGet()
    {
        tooltip.SetActive(false);
        Node.SetActive(false);
    }
}
