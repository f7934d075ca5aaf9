using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows how the last season ended for the player and for the best three, and tells the server that the player has seen it.</summary>
public sealed class Tov_PvpSeasonEndEffect : Component
{
    public Picture tierMark, trophy;
    public Text rank, score, tierName, gateName, rewardCount;
    public Text[] rankerName = [], rankerScore = [];

    /// <summary>Fills the view, or removes it if the player has seen the end of the last season already.</summary>
    public void SetEffect()
    {
        Tov_PvpManager arena = Tov_UserInfo.Instance.PvpManager;
        if (arena is not { isSeasonReward: true, seasonNotice: { } notice })
        {
            Node.Destroy();
            return;
        }

        Tov_NetPvpSeasonReward request = arena.IsLimitBattle ? new Tov_NetPvp2SeasonReward() : new Tov_NetPvpSeasonReward();
        this.Ask(request, apply: _ => arena.isSeasonReward = false, busy: false);

        // Each of the first three places has a trophy of its own, and all others share the fourth.
        trophy.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"UI_PVP_RankB0{Math.Clamp(notice.rank - 1, 0, 3)}");
        tierMark.Sprite = ArenaTier.Sprite(notice.tier);
        rank.Value = ArenaText.Rank(notice.rank);
        score.Value = ArenaText.Score(notice.score);
        tierName.Value = ArenaTier.Name(notice.tier);
        gateName.Value = ArenaTier.Gate(notice.tier);
        rewardCount.Value = Format.Gain(notice.reward_cnt);
        ShowBest(notice);
        Tov_SoundManager.Play(SoundId.JingleChapter);

        // It can't be seen again, so a press that was meant for the menu mustn't close it.
        Stage.Input.TakeBySurprise();
    }

    public void Closed()
    {
        Tov_PvpManager arena = Tov_UserInfo.Instance.PvpManager;

        // The request of SetEffect may have failed. Then the view still ends here, and the server's next answer about the arena brings it again.
        arena.isSeasonReward = false;
        if (arena.seasonNotice is { reward_cnt: > 0 } notice)
        {
            Flourish.ToMailbox(rewardCount.Node, (Tov_Property)notice.reward_type, notice.reward_cnt);
        }

        Node.Destroy();
    }

    /// <summary>Names the season's best three players.</summary>
    private void ShowBest(Tov_NetPvpInfo.SeasonNotice notice)
    {
        string[] names = [notice.rank1_name, notice.rank2_name, notice.rank3_name];
        int[] scores = [notice.rank1_score, notice.rank2_score, notice.rank3_score];
        for (int i = 0; i < names.Length; i++)
        {
            rankerName[i].Value = Text.Escape(names[i]);
            rankerScore[i].Value = ArenaText.Score(scores[i]);
        }
    }
}
