using Stagecraft;

namespace Hollin.TovRPG;

// The score, the record, and the bosses that have fallen.
public sealed partial class Tov_RaidGameUI
{
    public Node scorePanel, newRecord;
    public Text totalScore, bestScore;

    /// <summary>The numbers that rise from the enemies. A hero's hit takes the first one that is free.</summary>
    public Tov_PowerDamageFX[] damageFx = [];

    public Tov_RaidAwakeEffect awakenEffect;

    /// <summary>The marks of the bosses that have fallen.</summary>
    public Node[] awakens = [];

    /// <summary>The score so far, in hundredths.</summary>
    [State]
    public int totalDamage;

    /// <summary>The sum of the numbers that have risen from the enemies so far, in points.</summary>
    [State]
    public int toldPoints;

    /// <summary>The number of bosses that have fallen. Each comes back stronger.</summary>
    [State]
    public int awakenCount;

    /// <summary>Whether the score has passed the player's record.</summary>
    [State]
    public bool isBestScore;

    /// <summary>The player's best score of the season, in hundredths.</summary>
    private static int Record => Tov_UserInfo.Instance.raidManager.myRankScore;

    /// <summary>Adds what an enemy takes to the score.</summary>
    /// <inheritdoc/>
    public override void SetDamage(int slot, int damage)
    {
        totalDamage += damage / Tov_SceneController.DamagePerScore;
        totalScore.Value = GuildLook.Score(totalDamage);
        if (!isBestScore && totalDamage > Record)
        {
            isBestScore = true;
            StartRoutine(SeasonBest());
        }

        // The score is kept in hundredths. The numbers that rise are whole points, and add up to it.
        int gain = (totalDamage / Tov_RaidManager.ScorePerPoint) - toldPoints;
        Tov_PowerDamageFX? free = Array.Find(damageFx, static number => !number.played);
        bool isHeros = slot >= 0;
        if (isHeros && gain > 0 && free != null)
        {
            toldPoints += gain;

            // Nobody says which enemy was hit, so the number rises from the one whom the hero is attacking.
            Tov_Soldier? target = heroSlots.ElementAtOrDefault(slot)?.hero?.TargetUnit;
            Tov_Soldier? struck = target ?? Tov_UnitManager.Instance.GetBossUnit();
            free.SetPlayDamage(gain, struck?.Torso, totalScore.Node);
        }
    }

    public override void DeadHero(int slot, Tov_SideLayer side)
    {
        base.DeadHero(slot, side);

        // Among the enemies only the bosses are heroes.
        if (side != Tov_SideLayer.Player)
        {
            awakenEffect.SetEffect(++awakenCount);
            awakens.ElementAtOrDefault(awakenCount - 1)?.SetActive(true);
        }
    }

    private void InitScore()
    {
        IEnumerable<Node> risingNumbers = damageFx.Select(static number => number.Node);
        foreach (Node hidden in (Node[])[scorePanel, newRecord, awakenEffect.Node, .. awakens, .. risingNumbers])
        {
            hidden.SetActive(false);
        }

        totalScore.Value = GuildLook.Score(0);
        bestScore.Value = Tov_Language.STR("value_raid_best_score", GuildLook.Score(Record));
    }

    /// <summary>Lets the mark of a new record blink, and then shows it for good.</summary>
    private IEnumerator<Wait> SeasonBest()
    {
        const int Blinks = 3;
        const float SecondsOn = 1, SecondsOff = 0.5f;
        for (int i = 0; i < Blinks; i++)
        {
            newRecord.SetActive(true);
            yield return Wait.Seconds(SecondsOn);
            newRecord.SetActive(false);
            yield return Wait.Seconds(SecondsOff);
        }

        newRecord.SetActive(true);
    }
}
