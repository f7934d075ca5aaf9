using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The panel after a fight for a floor. After a defeat it shows the floor's rewards locked.</summary>
public sealed class Tov_TopResultUI : Component
{
    /// <summary>The seconds until the paper has come to rest.</summary>
    private const float OpenTime = 0.6f;

    public Text floorNum, modeName;

    /// <summary>The number of guild coins. Its parent is their whole row.</summary>
    public Text guildPoint;

    /// <summary>Says after a defeat why the fight was lost.</summary>
    public Text advice;

    public FloorRewards rewards;
    public Node[] heroPos = [];

    [State]
    public bool isClear;

    [State]
    public Tov_ResultInfo resultInfo;

    public void SetResult()
    {
        Tov_TopManager towers = Tov_UserInfo.Instance.topManager;
        floorNum.Value = Tov_Language.STR("value_Tower_result_clear", Format.Number(towers.playFloor));
        modeName.Value = towers.TowerName;
        if (towers.PlayFloorData() is { } floor)
        {
            rewards.Show(floor.floorData, isClear ? RewardState.Plain : RewardState.Locked);
        }

        Tov_SoundManager.Play(isClear ? SoundId.ResultWon : SoundId.ResultLost);
        if (!isClear)
        {
            LostCompany.Stand(resultInfo.heros, resultInfo, heroPos, advice);
        }
        else
        {
            HeroPortrait.Stand(resultInfo.heros, heroPos, "victory");

            // The tower's page shows the victory when the player comes back to it.
            towers.clearFloor = true;
            guildPoint.Node.Parent!.SetActive(resultInfo.getGuildPoint != 0);
            guildPoint.Value = Format.Gain(resultInfo.getGuildPoint);
            After(OpenTime, () => Flourish.Confetti(rewards.Node));
        }
    }
}
