using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The panel after a raid: the squad with its score, the record and the guild's total, and the two rewards.</summary>
public sealed class Tov_RaidResultUI : Component
{
    /// <summary>The seconds until the mark of a new record appears, and those until the rewards fly away.</summary>
    private const float RecordDelay = 0.3f, RewardDelay = 0.6f;

    public Text resultScore, killedboss, bestScore, guildScore;
    public Node newRecord;

    /// <summary>Says that the squad fell before the time was up, and why.</summary>
    public Text advice;

    public RewardCell[] rewardObject = [];
    public Node[] heroPos = [];

    [State]
    public Tov_ResultInfo resultInfo;

    /// <param name="boss">The number of bosses that have fallen.</param>
    public void SetResult(int boss)
    {
        Tov_RaidManager raid = Tov_UserInfo.Instance.raidManager;
        Tov_SoundManager.Play(SoundId.ResultWon);
        HeroPortrait.Stand([.. PlayerSquad.Raid.Heroes.Select(static hero => hero?.heroId ?? 0)], heroPos, "victory");
        resultScore.Value = GuildLook.Score(resultInfo.getScore);
        killedboss.Value = Tov_Language.STR("value_power_kill_boss", Format.Number(boss));
        ShowBest(raid.myRankScore);
        guildScore.Value = Tov_Language.STR("value_raid_guild_score", GuildLook.Score(raid.rankScore));
        newRecord.SetActive(false);

        // This is still the record from before the raid.
        if (raid.myRankScore < resultInfo.getScore)
        {
            After(RecordDelay, () =>
            {
                newRecord.SetActive(true);
                ShowBest(resultInfo.getScore);
            });
        }

        Array.ForEach(rewardObject, static cell => cell.Node.SetActive(false));
        foreach ((RewardCell cell, (int item, int count)) in rewardObject.Zip(resultInfo.getItems ?? []))
        {
            cell.Node.SetActive(true);
            cell.Show((Tov_Property)item, count);
            cell.count.Value = Format.Gain(count);
            After(RewardDelay, () => Flourish.ToPurse(cell.Node, (Tov_Property)item, count));
        }
    }

    /// <param name="seconds">The seconds for which the squad has stood.</param>
    public void TellFall(int seconds)
    {
        int[] squad = [.. PlayerSquad.Raid.Heroes.Select(static hero => hero?.heroId ?? 0)];
        advice.Value = $"{Tov_Language.STR("value_raid_fell", Format.Number(seconds))} {DefeatAdvice.For(LostFight.Of(resultInfo.record, squad))}";
        advice.Node.Parent!.SetActive(true);
    }

    private void ShowBest(int score) => bestScore.Value = Tov_Language.STR("value_raid_best_score", GuildLook.Score(score));
}
