using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Edits the war squad, and accepts OK only when it is full. The opener saves it.</summary>
public abstract class WarSquadPopup : Tov_Popup
{
    public SquadEditor editor;

    public override void SetPopup() => editor.Open(PlayerSquad.War);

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
}

/// <summary>Edits the squad before the war. Leaving without OK takes the changes back, since they haven't been sent to the server.</summary>
public sealed class Tov_Popup_GuildWarFomation : WarSquadPopup
{
    /// <summary>The squad as it was when the popup opened.</summary>
    private int[] saved = [];

    public override void SetPopup()
    {
        saved = PlayerSquad.War.Keys;
        base.SetPopup();
    }

    /// <summary>Takes the changes back before the back key closes the popup.</summary>
    public override void Back() => PlayerSquad.War.Restore(saved);

    protected override void PressCancel()
    {
        Back();
        base.PressCancel();
    }
}

/// <summary>Edits the squad before an attack, with the enemy's name above it.</summary>
public sealed class Tov_Popup_GuildWarSlot : WarSquadPopup
{
    public Text enemyName, enemyPower;

    /// <summary>The sign of an enemy under a false flag.</summary>
    public Node enemyLock;

    [State]
    public Tov_GuildWarUser enemyUser;

    public override void SetPopup()
    {
        editor.refusal = static hero => hero.isPrisoner ? Tov_Language.STR(MessageKey.HeroIsCaptured) : null;
        base.SetPopup();
        enemyName.Value = WarTexts.NameAndLevel(enemyUser);
        enemyPower.Value = Tov_Language.STR("value_Guild_war_total_point", WarTexts.Power(enemyUser));
        enemyLock.SetActive(enemyUser.IsHidden);
    }

    public void OnEnemyInfo() => this.Inspect(enemyUser);

    /// <summary>Before the back key closes the popup, this lets the opener save the changes, as the button with the cross does.</summary>
    public override void Back() => actionCancel?.Invoke();
}
