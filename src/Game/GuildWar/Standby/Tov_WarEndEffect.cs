using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows over the guild's hub how the last war has ended. Its rewards are already in the mailbox.</summary>
public sealed class Tov_WarEndEffect : Component
{
    public Node winObject, loseObject;
    public Text mvpMember;
    public Tov_WarGuildInfoUI ourGuild, enemyGuild;
    public Text ourGuildResult, enemyGuildResult;

    /// <summary>The rewards: three for everybody, and the last one for the best player.</summary>
    public RewardCell[] rewardObject = [];

    /// <summary>Says where the rewards are, or why there are none.</summary>
    public Text rewardHint;

    public Node noRewards;

    /// <summary>The rewards in the order of their cells.</summary>
    private Reward[] rewards = [];

    public static void Show(Node parent, Tov_NetGuildWarEndResult.ResultInfo answer)
    {
        // The hub calls this whenever it is shown, so the effect may be there already.
        if (parent.GetBelow<Tov_WarEndEffect>() == null)
        {
            Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "WarEnd_Effect", parent)?.Get<Tov_WarEndEffect>()?.SetEndEffect(answer);
        }
    }

    public void SetEndEffect(Tov_NetGuildWarEndResult.ResultInfo answer)
    {
        MatchData match = answer.match!;
        bool won = match.winner_guild_key == match.my_guild_key;
        winObject.SetActive(won);
        loseObject.SetActive(!won);
        Tov_SoundManager.Play(won ? SoundId.JingleVictory : SoundId.JingleDefeat);
        mvpMember.Value = answer.mvp_nick_name.Length > 0 ? Text.Escape(answer.mvp_nick_name) : "–";

        Tov_GuildWarGuild ours = new(), theirs = new();
        ours.SetOwn(match);
        theirs.SetEnemy(match);
        ourGuild.SetInfo(ours, isEnemy: false);
        enemyGuild.SetInfo(theirs, isEnemy: true);
        ourGuildResult.Value = Record(answer.my_kill_cnt, answer.my_defeat_cnt);
        enemyGuildResult.Value = Record(answer.enemy_kill_cnt, answer.enemy_defeat_cnt);
        ShowRewards(answer);

        // The result can't be seen again, so a press that was meant for the hub mustn't close it.
        Stage.Input.TakeBySurprise();
    }

    /// <summary>Closes the result and tells the server that the player has seen it.</summary>
    public void Close()
    {
        foreach ((Reward reward, RewardCell cell) in rewards.Zip(rewardObject))
        {
            if (reward.Exists)
            {
                Flourish.ToMailbox(cell.Node, reward.Item, reward.Count);
            }
        }

        Node.Destroy();
        Tov_UserInfo.Instance.guildWarManager.isWarEndReward = false;
        WarRequests.Confirm(WarNotice.Result);
    }

    /// <summary>A guild's victories and defeats in words.</summary>
    private static string Record(int kills, int defeats)
    {
        string won = Tov_Language.STR("value_Guild_war_result_kill", Format.Number(kills));
        string lost = Tov_Language.STR("value_Guild_war_result_defeat", Format.Number(defeats));
        return $"{won} · {lost}";
    }

    private void ShowRewards(Tov_NetGuildWarEndResult.ResultInfo answer)
    {
        bool isBest = answer.mvp_user_key == Tov_UserInfo.Instance.userKey;
        Reward forBest = isBest ? new((Tov_Property)answer.mvp_reward_type, answer.mvp_reward_cnt) : default;
        rewards =
        [
            new((Tov_Property)answer.reward_type_1, answer.reward_cnt_1),
            new((Tov_Property)answer.reward_type_2, answer.reward_cnt_2),
            new((Tov_Property)answer.reward_type_3, answer.reward_cnt_3),
            forBest,
        ];
        foreach ((Reward reward, RewardCell cell) in rewards.Zip(rewardObject))
        {
            cell.Node.SetActive(reward.Exists);
            if (reward.Exists)
            {
                cell.Show(reward.Item, reward.Count);
            }
        }

        bool hasRewards = rewards.Any(static reward => reward.Exists);
        noRewards.SetActive(!hasRewards);

        // Only whoever has scored gets rewards. But a result from an older save may lack the points.
        rewardHint.Value = answer.my_point > 0
            ? Tov_Language.STR("value_Guild_war_own_points", Format.Number(answer.my_point))
            : Tov_Language.STR(hasRewards ? "value_Guild_war_rewards_mailed" : "value_Guild_war_no_rewards");
    }

    /// <summary>An item and its count. Item 0 is none.</summary>
    private readonly record struct Reward(Tov_Property Item, int Count)
    {
        public bool Exists => Item > 0;
    }
}
