using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Edits the war squad, and accepts OK only when it is full. The opener saves it, whichever way the popup closes.</summary>
public abstract class WarSquadPopup : Tov_Popup
{
    public SquadEditor editor;

    public override void SetPopup()
    {
        // Whoever has no squad for the war yet begins with heroes of the campaign. The opener saves them like any others.
        PlayerSquad.War.FillFromCampaign();
        editor.Open(PlayerSquad.War);
    }

    protected override void PressOk()
    {
        if (editor.Squad.IsFull)
        {
            base.PressOk();
        }
        else
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.FillAllSlots));
        }
    }

    /// <summary>Before the back key closes the popup, this lets the opener save the changes, as the button with the cross does.</summary>
    public override void Back()
    {
        EmptyPlaces.Warn(editor.Squad);
        actionCancel?.Invoke();
    }

    protected override void PressCancel()
    {
        EmptyPlaces.Warn(editor.Squad);
        base.PressCancel();
    }
}

/// <summary>Edits the squad before the war.</summary>
public sealed class Tov_Popup_GuildWarFomation : WarSquadPopup;

/// <summary>Edits the squad before an attack, with the enemy's name above it.</summary>
public sealed class Tov_Popup_GuildWarSlot : WarSquadPopup
{
    public Text enemyName, enemyPower;

    /// <summary>Says what a victory brings and a defeat costs.</summary>
    public Text stakes;

    /// <summary>The sign of an enemy under a false flag.</summary>
    public Node enemyLock;

    [State]
    public Tov_GuildWarUser enemyUser;

    public override void SetPopup()
    {
        editor.Strength!.bonus = new WarBonus(defeats: 0, Tov_UserInfo.Instance.guildWarManager.myEvent);
        editor.refusal = static hero => hero.isPrisoner ? Tov_Language.STR(MessageKey.HeroIsCaptured) : null;
        base.SetPopup();
        enemyName.Value = WarTexts.NameAndLevel(enemyUser);
        enemyLock.SetActive(enemyUser.IsHidden);
        stakes.Value = Tov_Language.STR("value_Guild_war_stakes", WarTexts.Prize(enemyUser));
        editor.changed = ShowPower;
        ShowPower();
    }

    public void OnEnemyInfo() => this.Inspect(enemyUser);

    /// <summary>Compares the enemy with the squad as it is now.</summary>
    private void ShowPower()
    {
        // Whichever way this popup closes, the ship sails with this squad.
        Tov_UserInfo.Instance.guildWarManager.myInfo?.battlePoint = editor.Strength!.curBattlePoint;
        string power = Tov_Language.STR("value_Guild_war_total_point", WarTexts.Power(enemyUser));
        enemyPower.Value = enemyUser.IsHidden ? power : $"{power} · {WarTexts.Odds(enemyUser)}";
    }
}
