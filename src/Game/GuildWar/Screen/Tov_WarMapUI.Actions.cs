using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

/// <summary>What the player has selected on the sea. The buttons depend on it.</summary>
public enum WarPanel
{
    None,
    Ship,
    Move,
    Attack,
}

// The player's orders: a move with what it finds, and the steps to a battle.
public sealed partial class Tov_WarMapUI
{
    /// <summary>The lowest number of a real find. Lower ones mean that the move has found nothing.</summary>
    private const int FirstFind = 2;

    /// <summary>The seconds before a floating card is shown.</summary>
    private const float CardDelay = 0.6f;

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
    }

    /// <summary>Shows the price of a move, which is one fuel more than its distance.</summary>
    /// <param name="range">The distance in cells.</param>
    public void SelectMoveCell(int range) => moveUseFuel.Value = $"{WarTexts.Fuel} -{range + 1}";

    public void OnBtnActionMove()
    {
        map.SetMoveTile(show: true);
        OpenButtonPanel(WarPanel.None);
    }

    public void OnBtnActionAttack()
    {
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
            map.ClearOrders();
            map.MoveStart();
        }
    }

    public void OnBtnActionCancel() => map.ClearOrders();

    public void RequestUserInfo(Tov_GuildWarUser user) => this.Inspect(user);

    /// <summary>Shows what the move has found: a card, a thing or nothing.</summary>
    public void MyShipMoveEnd()
    {
        if (War.warCardEventId > 0 && War.GetEventData(War.warCardEventId) is { } card)
        {
            ShowCard(card);
        }
        else if (War.fieldEventId >= FirstFind)
        {
            Popups.Open<Tov_Popup_GuildWarGetFieldEvent>(popup => (popup.eventId, popup.closed) = (War.fieldEventId, CloseFieldEventPopup));
        }
        else
        {
            Popups.Open<Tov_Popup_GuildWarMoveEnd>();
        }
    }

    /// <summary>Shows one of the floating cards after a moment. No screen calls it at present.</summary>
    public void CardGetPopup(int eventIndex) => After(CardDelay, () => ShowCard(War.eventList[eventIndex]));

    /// <summary>Forgets the card that was found, and tells the server that the player has seen it.</summary>
    public void CloseEventCardPopup()
    {
        War.warCardEventId = 0;
        WarRequests.Confirm(WarNotice.Card);
    }

    /// <summary>Forgets the item that was found, and tells the server that the player has seen it.</summary>
    public void CloseFieldEventPopup()
    {
        War.fieldEventId = 0;
        WarRequests.Confirm(WarNotice.Find);
    }

    /// <summary>Lets the player change the squad before the attack. Both buttons save the squad, and OK attacks afterwards.</summary>
    public void ReadyAttack() => Popups.Open<Tov_Popup_GuildWarSlot>(popup =>
    {
        popup.enemyUser = map.TargetUser!;
        popup.actionOk = () => StartBattle();
        popup.actionCancel = CloseSlotPopup;
    });

    /// <summary>Saves the squad of an attack that the player has called off.</summary>
    public void CloseSlotPopup() => SaveSlot(start: false);

    /// <summary>Answers OK in the squad's popup. The squad is saved first, and then <see cref="StartBattle(bool)"/> attacks.</summary>
    public void StartBattle() => SaveSlot(start: true);

    /// <summary>Saves the squad of the war.</summary>
    /// <param name="start">Whether the attack follows. It does so even if the squad couldn't be saved, and then the player reads nothing of that.</param>
    public void SaveSlot(bool start) => this.Ask(
        PlayerSquad.War.SaveRequest(),
        show: start ? _ => StartBattle(success: true) : null,
        failed: start ? _ => StartBattle(success: false) : null,
        quiet: start);

    /// <summary>Attacks, unless the enemy is in a battle or was sunk.</summary>
    /// <param name="success">Whether the squad was saved.</param>
    public void StartBattle(bool success)
    {
        if (!success)
        {
            Log.Error("War Slot NOT saved");
        }

        map.ClearOrders();
        if (map.TargetUser!.state is MemberState.battle or MemberState.dead)
        {
            // The message speaks of a battle in both cases.
            Popups.Refuse(Tov_Language.STR("value_Guild_battle_status_battle"));
            map.RefreshSoon();
            return;
        }

        Me.state = MemberState.battle;

        // Somebody who has signed in elsewhere meanwhile is told now, and not after the battle.
        Tov_GameManager.Instance.CheckSection();
        Tov_SoundManager.Play(SoundId.WarAttack);
        SetEnemyHero(map.TargetUser);
    }

    /// <summary>Loads the enemy's squad, and then starts the battle.</summary>
    public void SetEnemyHero(Tov_GuildWarUser target) => this.Ask(
        WarRequests.EnemyInfo(target),
        apply: answer => target.SetEnemySquad(answer.enemy!),
        show: ResultEnemyHero,
        failed: _ => CallOffAttack(),
        known: WarRequests.Refusals((WarRequests.Sunk, "value_Guild_war_battle_enemy_dead")));

    private void ResultEnemyHero(Tov_NetGuildWarUserInfo.ResultInfo answer)
    {
        if (answer.enemy!.state == (int)MemberState.battle)
        {
            Popups.Refuse(Tov_Language.STR("value_Guild_war_battle_enemy_battle"));
            CallOffAttack();
        }
        else
        {
            Tov_SceneGuildWarMap.Current?.BattleStart(refused: CallOffAttack);
        }
    }

    /// <summary>Takes back an attack that the server has refused, and asks for news, since the map must be out of date.</summary>
    private void CallOffAttack()
    {
        Me.state = MemberState.stand;
        map.RefreshSoon();
    }

    private void ShowCard(Tov_GuildWarEvent card) =>
        Popups.Open<Tov_Popup_GuildWarCardGet>(popup => (popup.guildWarEvent, popup.closed) = (card, CloseEventCardPopup));
}
