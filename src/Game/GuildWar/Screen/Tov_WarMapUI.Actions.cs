using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the player has selected on the sea. The buttons depend on it.</summary>
public enum WarPanel
{
    None,
    Ship,
    Move,
    Attack,
}

// The buttons by which the player gives orders to the ship.
public sealed partial class Tov_WarMapUI
{
    public Node buttonPanel;

    /// <summary>The buttons beside Cancel: information, move, attack, and the two that confirm.</summary>
    public Node btnInfo, btnMove, btnAttack, btnSail, btnFight;

    public Text moveUseFuel;

    /// <summary>What the player has selected, and so which buttons show.</summary>
    [State]
    public WarPanel btnType;

    /// <summary>Whether the player has selected something.</summary>
    public bool IsActionButton => btnType != WarPanel.None;

    /// <summary>
    /// Acts on a tap on the sea. It takes back the selection of a ship or an enemy. Otherwise the map decides, since the tap may choose a cell for a move.
    /// </summary>
    public void CheckBtnTouch()
    {
        if (btnType is WarPanel.Ship or WarPanel.Attack)
        {
            OnBtnActionCancel();
        }
        else
        {
            map.GetMouseTouch();
        }
    }

    /// <summary>Shows the buttons for what the player has selected.</summary>
    public void OpenButtonPanel(WarPanel type)
    {
        btnType = type;
        buttonPanel.SetActive(IsActionButton);
        btnMove.SetActive(type == WarPanel.Ship);
        btnAttack.SetActive(type == WarPanel.Ship);
        btnSail.SetActive(type == WarPanel.Move);
        btnInfo.SetActive(type == WarPanel.Attack);
        btnFight.SetActive(type == WarPanel.Attack);
        if (!IsActionButton)
        {
            map.CatchUp();
        }
    }

    /// <summary>Shows the price of a move: one fuel for each cell.</summary>
    /// <param name="range">The ring of the range in which the goal lies, from 0.</param>
    public void SelectMoveCell(int range) => moveUseFuel.Value = $"{WarTexts.Fuel} -{range + 1}";

    /// <summary>Shows to which cells the ship can sail. A tap on one of them chooses it.</summary>
    public void OnBtnActionMove()
    {
        map.SetAttackTile(show: false);
        map.SetMoveTile(show: true);
        OpenButtonPanel(WarPanel.None);
    }

    /// <summary>Shows how far the ship can attack. A tap on an enemy there chooses that enemy.</summary>
    public void OnBtnActionAttack()
    {
        map.SetMoveTile(show: false);
        map.SetAttackTile(show: true);
        OpenButtonPanel(WarPanel.None);
        if (!map.HasTargets)
        {
            // The player can go on with a move at once.
            OpenButtonPanel(WarPanel.Ship);
            Popups.Toast(Tov_Language.STR("value_Guild_war_no_target"));
        }
    }

    public void OnBtnActionInfo() => RequestUserInfo(map.TargetUser!);

    public void OnBtnActionOk()
    {
        if (btnType == WarPanel.Attack)
        {
            map.SetAttackTile(show: false);
            ReadyAttack();
        }
        else if (btnType == WarPanel.Move)
        {
            // This closes the buttons and the marks. The map still knows the chosen cell.
            map.ClearOrders();
            map.MoveStart();
        }
    }

    public void OnBtnActionCancel() => map.ClearOrders();

    /// <summary>Shows a member of either side. An enemy within reach can be attacked from there.</summary>
    public void RequestUserInfo(Tov_GuildWarUser user) => this.Inspect(user, map.IsInReach(user) ? new AttackOrder(WhyNotNow, () => Attack(user)) : null);

    /// <summary>What the player's ship is doing, if that keeps it from an attack, or null.</summary>
    private string? WhyNotNow() => Me.state == Tov_GuildWarUser.WarState.stand ? null : WarTexts.Action(Me);

    /// <summary>Chooses an enemy and lets the player change the squad, unless one of the ships has sailed on meanwhile.</summary>
    private void Attack(Tov_GuildWarUser enemy)
    {
        if (map.CanAttack(enemy))
        {
            // The player may have been about to move.
            map.ClearOrders();
            map.ChooseEnemy(enemy);
            OnBtnActionOk();
        }
        else
        {
            Popups.Refuse(Tov_Language.STR("value_Guild_war_out_of_reach"));
        }
    }
}
