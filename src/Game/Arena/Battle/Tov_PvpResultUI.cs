using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a duel in the arena brought: score, stars, gold, fame and guild coins.</summary>
public sealed class Tov_PvpResultUI : DuelResultUI
{
    public Text getGold, getGuildPoint, getFame;

    /// <summary>The guild coins' icon.</summary>
    public Node guildPoint;

    /// <summary>The button that would post a victory on the guild's board. It stays hidden, since guilds have no board.</summary>
    public Node board;

    public Picture[] pointStar = [];

    /// <summary>Tells what brings all stars, if one is missing after a victory.</summary>
    public Text starHint;
    public Picture tierMark;

    [State]
    public Tov_PvpManager pvpManager;

    public override void SetResult(Tov_ResultInfo result)
    {
        base.SetResult(result);
        pvpManager = Tov_UserInfo.Instance.PvpManager;
        Tov_SoundManager.Play(result.clear ? SoundId.PanelWon : SoundId.PanelLost);
        tierMark.Sprite = ArenaTier.Sprite(pvpManager.pvpInfo.tier);
        addPoint.Value = (result.clear ? "+" : "") + Format.Number(result.getScore);
        getGold.Value = Format.Gain(result.getGold);
        getFame.Value = Format.Gain(result.Fame);
        getGuildPoint.Value = Format.Gain(result.getGuildPoint);
        guildPoint.SetActive(result.getGuildPoint > 0);
        getGuildPoint.Node.SetActive(result.getGuildPoint > 0);
        board.SetActive(false);
        SetWin();
        StartRoutine(result.clear ? ScoreUp() : ScoreDown());
        StartRoutine(WaitExit());
    }

    /// <summary>Shows the stars of a victory. A defeat has none, and its <see cref="DuelResultUI.advice"/> stands in their place.</summary>
    public void SetWin()
    {
        pointStar[0].Node.Parent!.SetActive(resultInfo.clear);
        ArenaTier.ShowStars(pointStar, resultInfo.star);
        starHint.Value = Tov_Language.STR("value_stage_stars");
        starHint.Node.Parent!.SetActive(resultInfo.clear && resultInfo.star < pointStar.Length);
    }

    /// <summary>Counts from the old score to the new one after a victory.</summary>
    public IEnumerator<Wait> ScoreUp() => CountScore(pvpManager.pvpInfo.battlePoint);

    /// <summary>The same after a defeat, since the count runs in either direction.</summary>
    public IEnumerator<Wait> ScoreDown() => ScoreUp();
}
