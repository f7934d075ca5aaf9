using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a dungeon has brought or, after a defeat, what it would have brought.</summary>
public sealed class Tov_WeekDungeonResultUI : Component
{
    public Picture bossImage;

    /// <summary>The dungeon's own reward, the day's bonus, and guild coins if there were any.</summary>
    public RewardCell reward, bonus, guildPoint;

    /// <summary>Says after a defeat why the fight was lost.</summary>
    public Text advice;

    /// <summary>The places of the squad's figures.</summary>
    public Node[] heroPos = [];

    public void SetResult(Tov_ResultInfo resultInfo)
    {
        Tov_WeekDungeonManager choice = Tov_UserInfo.Instance.weekDungeonManager;

        // In spite of its name, selectDungeonId is the dungeon's element, and each element has its boss.
        bossImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"UI_InWeek_Win0{choice.selectDungeonId}");
        guildPoint.Node.SetActive(resultInfo.getGuildPoint > 0);
        int[] squad = [.. PlayerSquad.WeekDungeon.Heroes.Select(static hero => hero?.heroId ?? 0)];
        if (!resultInfo.clear)
        {
            Tov_SoundManager.Play(SoundId.ResultLost);

            // The hero who fell last is in the light.
            LostCompany.Stand(squad, resultInfo, heroPos, advice);
            reward.Show((Tov_Property)choice.rewardId, amount: 0, RewardState.Locked);
            bonus.Show((Tov_Property)choice.bonusId, amount: 0, RewardState.Locked);
            return;
        }

        // The heroes who have won leave the field and stand on this panel.
        Tov_UnitManager.Instance.playerUnits?.SetActive(false);
        HeroPortrait.Stand(squad, heroPos, "victory");
        Flourish.Confetti(reward.Node, SoundId.ResultWon);
        reward.ShowGain((Tov_Property)choice.rewardId, choice.rewardCount);
        bonus.ShowGain((Tov_Property)choice.bonusId, choice.bonusCount);
        guildPoint.ShowGain(Tov_Property.GuildPoint, resultInfo.getGuildPoint);
    }
}
