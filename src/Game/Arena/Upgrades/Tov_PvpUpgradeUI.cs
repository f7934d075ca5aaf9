using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The twelve upgrades of the arena's formation. Fame raises them; gems reset one and bring its fame back.</summary>
public sealed class Tov_PvpUpgradeUI : Tov_PvpPage
{
    /// <summary>The squad and its soldiers.</summary>
    public Tov_PvpFormationUI slot;

    public Text fame;
    public Tov_PvpUpgradeItem[] upgradeItems = [];

    /// <summary>A small icon with the level for each upgrade that has one. A press on it offers to reset the upgrade.</summary>
    public Node[] buffIcon = [];

    [State]
    public Tov_Popup_PvpUpgradeReset? upgradeResetPopup;

    /// <summary>The regular arena's standing. The limit battle has no upgrades.</summary>
    private static Tov_PvpManager Arena => Player.pvpManager;

    public override void Open()
    {
        base.Open();
        SetInfo();
    }

    public override void SetInfo()
    {
        UpdateFormationInfo();
        SetUpgradeInfo();
    }

    public void UpdateFormationInfo() => slot.SetFormationInfo();

    public void SetUpgradeInfo()
    {
        fame.Value = Format.Number(Arena.fame);
        foreach ((int i, Tov_PvpUpgradeInfo upgrade) in Arena.upgradeInfo.Index())
        {
            buffIcon[i].SetActive(upgrade.level > 0);
            buffIcon[i].GetBelow<Text>(inactiveToo: true)!.Value = Format.Number(upgrade.level);
            upgradeItems[i].SetItem(upgrade, OnBtnUp);
        }
    }

    public void OnBtnUp(int index)
    {
        Tov_PvpUpgradeInfo upgrade = Arena.upgradeInfo[index];
        if (upgrade.NextPrice <= Arena.fame)
        {
            RequestUpgrade(upgrade.id, upgrade.level + 1);
            return;
        }

        // The press has barred the upgrade's button until the purchase ends. There is no purchase, so the button is freed here.
        upgradeItems[index].SetLevelUp(false);
        TellNoFame();
    }

    /// <param name="id">The upgrade's id, counted from 1.</param>
    /// <param name="level">The level to buy.</param>
    public void RequestUpgrade(int id, int level) => this.Ask(
        new Tov_NetPvpFormationUP { data = new() { pvp_formation_key = id, pvp_formation_lv = level } },
        apply: answer =>
        {
            Arena.fame -= answer.use_point;
            SetLevel(id, answer.pvp_formation_lv);
        },
        show: _ => ResultUpgrade(id),
        known: new()
        {
            [Tov_NetErrorCode.NOT_ENOUGH_MATERIALS] = TellNoFame,

            // The game's own server never refuses an upgrade because of a season's end.
            [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_Guild_season_end")),
        },
        failed: _ => upgradeItems[id - 1].SetLevelUp(false));

    public void ResultUpgrade(int id)
    {
        SetInfo();
        if (bOpen)
        {
            StartRoutine(upgradeItems[id - 1].LevelUpAnim());
        }
    }

    /// <summary>Offers to reset an upgrade after a press on its icon.</summary>
    public void ShowBuff(int index) =>
        upgradeResetPopup = Popups.Open<Tov_Popup_PvpUpgradeReset>(popup =>
        {
            popup.upgradeInfo = Arena.upgradeInfo[index];
            popup.actionOk = UpgradeReset;
        });

    /// <summary>Resets the upgrade of the popup. The popup's button has already checked that there are enough gems.</summary>
    public void UpgradeReset() => RequestUpgradeReset(upgradeResetPopup!.upgradeInfo);

    public void RequestUpgradeReset(Tov_PvpUpgradeInfo info) => this.Ask(
        new Tov_NetPvpFormationReset { data = new() { pvp_formation_key = info.id, pvp_formation_lv = info.level } },
        apply: static answer =>
        {
            Player.SetAmount(Tov_Property.Gem, answer.cash_count);
            Arena.fame = answer.pvp_point;
            SetLevel(answer.pvp_formation_key, level: 0);
        },
        show: _ => ResultUpgradeReset());

    public void ResultUpgradeReset()
    {
        SetInfo();
        Flourish.Burst(fame.Node);
    }

    public void ClosePopup() => upgradeResetPopup?.Close();

    public override void Close()
    {
        ClosePopup();
        base.Close();
    }

    /// <summary>Notes the new level of an upgrade, and works out what the upgrades give now.</summary>
    private static void SetLevel(int id, int level)
    {
        Arena.upgradeInfo[id - 1].level = level;
        Arena.SetData();
    }

    private static void TellNoFame() => Popups.Refuse(Tov_Language.STR("value_pvp_no_fame"));
}
