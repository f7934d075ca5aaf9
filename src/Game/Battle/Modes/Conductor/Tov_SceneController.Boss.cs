using Stagecraft;

namespace Hollin.TovRPG;

// The fall of a boss.
public partial class Tov_SceneController
{
    private const int CoinBursts = 5;
    private const int CoinsInBurst = 8;

    // The coins land between these heights of the field, so that they don't lie in a row.
    private const float LowestCoin = -3, HighestCoin = -1;

    // Game seconds for which the finishing effect covers the screen, and from then until the first coins.
    private const float FinishTime = 1;
    private const float TimeToCoins = 0.4f;

    // The least and the most game seconds between two bursts of coins.
    private const float ShortestPause = 0.12f, LongestPause = 0.24f;

    /// <summary>Wins the battle by the death of a boss, and plays the boss's end. Nothing happens if the battle was decided before.</summary>
    /// <param name="target">The boss's object.</param>
    /// <param name="soldier">The boss.</param>
    public void ScenarioBossKill(Node target, Tov_Soldier soldier)
    {
        if (bWillEnd)
        {
            return;
        }

        Tov_SoundManager.Play(SoundId.BossKilled);

        // EndScene sets this too, but not in a battle that hasn't begun.
        bWillEnd = true;
        EndScene(bossesMove: true);
        if (Stage.Preferences.GetInt(PreferenceKey.Vibration) > 0)
        {
            Stage.Device.Vibrate();
        }

        gameUI?.ShowBossFall();

        // The dead boss now reacts to a hit of the kind BossKill, which throws it away.
        soldier.anim.SetFlag("hit", true);
        soldier.getDamageInfo?.hitType = Tov_HitType.BossKill;
        soldier.SetFsmState("Hit");
        Tov_SoundManager.Play(SoundId.BossFinish);
        StartRoutine(FinishBoss(target, soldier));
        camControl?.CameraMoveDieBoss(target, soldier);
    }

    /// <summary>Lets the boss speak its last words and drop its coins, and ends the battle.</summary>
    private IEnumerator<Wait> FinishBoss(Node target, Tov_Soldier soldier)
    {
        yield return Wait.Seconds(FinishTime);
        gameUI?.finishEffect?.SetActive(false);
        gameUI?.SetEnemyEventPanel(soldier, Tov_ScenarioEventPanel.Fall);
        StartRoutine(DropCoins(target));
        StartRoutine(DelayEnd(success: true, target));
    }

    private IEnumerator<Wait> DropCoins(Node boss)
    {
        yield return Wait.Seconds(TimeToCoins);
        for (int burst = 0; burst < CoinBursts && boss.Exists(); burst++)
        {
            for (int i = 0; i < CoinsInBurst; i++)
            {
                Tov_ItemManager.Instance.SoldierKillItem(boss, Chance.Between(LowestCoin, HighestCoin));
            }

            yield return Wait.Seconds(Chance.Between(ShortestPause, LongestPause));
        }
    }
}
