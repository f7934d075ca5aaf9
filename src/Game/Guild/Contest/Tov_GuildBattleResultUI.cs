using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows how the week's match between the player's guild and another one has ended. Its rewards wait in the mailbox.</summary>
public sealed class Tov_GuildBattleResultUI : Component
{
    public ContestSide ours, theirs;
    public Text result, battleFieldNum, ourMvp, enemyMvp;
    public RewardCell gold, cash;

    public void SetInfo(Tov_GuildBattleRewardInfo info)
    {
        Node.SetActive(true);
        ours.Show(info.ourGuild);
        theirs.Show(info.enemyGuild);
        result.Value = Tov_Language.STR(info.ourGuild.winner ? "value_Guild_battle_result_win" : "value_Guild_battle_result_loose");
        battleFieldNum.Value = Tov_Language.STR("value_Guild_battle_field", Format.Number(info.battleField));
        ShowMvp(ourMvp, info.ourMvpName, info.ourMvpPoint);
        ShowMvp(enemyMvp, info.enemyMvpName, info.enemyMvpPoint);
        gold.Show(Tov_Property.GoldCoin, info.rewardGold);
        cash.Show(Tov_Property.Gem, info.rewardCash);
        SoundId sound = info.ourGuild.winner ? SoundId.JingleReward : SoundId.Reward;

        // Both rewards come by mail. The flight of the gems is enough to show that.
        Flourish.ToMailbox(cash.Node, Tov_Property.Gem, info.rewardCash, sound);
    }

    private static void ShowMvp(Text line, string name, int points)
    {
        line.Node.SetActive(points > 0);
        line.Value = $"{Tov_Language.STR("value_score", Format.Number(points))} {Text.Escape(name)}";
    }
}
