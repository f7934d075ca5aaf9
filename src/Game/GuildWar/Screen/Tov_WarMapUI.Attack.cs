using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// The way from the order to attack an enemy to the battle. The player may change the squad (ReadyAttack), which is then saved (SaveSlot). After that the
// attack is checked (StartBattle with a parameter), the enemy's squad is loaded (SetEnemyHero), and the scene changes. If the enemy can't be fought, the
// player goes on with the war (CallOffAttack).
public sealed partial class Tov_WarMapUI
{
    /// <summary>Lets the player change the squad before the attack. It is saved whichever way the popup closes, and OK attacks afterwards.</summary>
    public void ReadyAttack() => Popups.Open<Tov_Popup_GuildWarSlot>(popup =>
    {
        popup.enemyUser = map.TargetUser!;
        popup.actionOk = () => StartBattle();
        popup.actionCancel = CloseSlotPopup;
    });

    /// <summary>Answers OK in the squad's popup. The squad is saved first, and then <see cref="StartBattle(bool)"/> attacks.</summary>
    public void StartBattle() => SaveSlot(start: true);

    /// <summary>Saves the squad of an attack that the player has called off.</summary>
    public void CloseSlotPopup() => SaveSlot(start: false);

    /// <summary>Saves the squad of the war.</summary>
    /// <param name="start">
    /// Whether the attack follows, even if the squad couldn't be saved. The player is then told of that failure only if the game can't save anything at all.
    /// </param>
    public void SaveSlot(bool start)
    {
        if (start)
        {
            this.Ask(PlayerSquad.War.SaveRequest(), show: _ => StartBattle(success: true), failed: _ => StartBattle(success: false), quiet: true);
        }
        else
        {
            this.Ask(PlayerSquad.War.SaveRequest(), show: _ => map.RefreshSoon());
        }
    }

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
            // By the rules of the game the message speaks of a battle in both cases.
            Popups.Refuse(Tov_Language.STR("value_Guild_battle_status_battle"));
            map.RefreshSoon();
            return;
        }

        // Until the scene changes, the label of the player's ship tells of the attack.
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
}
