using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The panel after a duel (the piece "interface/duel-result"): the squad takes its bow while a score counts to its new value.</summary>
public abstract class DuelResultUI : Component
{
    /// <summary>Seconds until the score begins to count, and until the player may leave.</summary>
    private const float CountDelay = 1, ExitDelay = 1.5f;

    /// <summary>The least number of steps in which the score counts to its new value, one in each frame.</summary>
    private const int Steps = 10;

    /// <summary>The points of a step for a change that is too small for so many steps.</summary>
    private const int SmallStep = 5;

    /// <summary>The score, and by how much the duel has changed it.</summary>
    public Text pointText, addPoint;

    /// <summary>Says after a defeat why the duel was lost.</summary>
    public Text advice;

    public Node exitButton;

    /// <summary>The places of the squad's figures, by slot. After a defeat the hero who fell last has the first one.</summary>
    public Node[] heroPos = [];

    [State]
    public Tov_ResultInfo resultInfo = new();

    /// <summary>Shows the squad after a victory or a defeat. In a defeat the hero who fell last stands in the light.</summary>
    public virtual void SetResult(Tov_ResultInfo result)
    {
        resultInfo = result;
        if (result.clear)
        {
            HeroPortrait.Stand(result.heros, heroPos, "victory");
        }
        else
        {
            LostCompany.Stand(result.heros, result, heroPos, advice);
        }
    }

    public void OnBtnExit() => Tov_SceneController.Instance.GameEnd();

    /// <summary>Lets the player leave after a moment.</summary>
    public IEnumerator<Wait> WaitExit()
    {
        exitButton.SetActive(false);
        yield return Wait.Seconds(ExitDelay);
        exitButton.SetActive(true);
    }

    /// <summary>Counts from the score before the duel to the new one. It never falls below 0.</summary>
    protected IEnumerator<Wait> CountScore(int before)
    {
        int change = resultInfo.getScore;
        int target = Math.Max(0, before + change);
        int step = Math.Abs(change) >= Steps ? Math.Abs(change) / Steps : SmallStep;
        pointText.Value = Format.Number(before);
        yield return Wait.Seconds(CountDelay);
        if (target != before)
        {
            Tov_SoundManager.Play(SoundId.Count);
        }

        int shown = before;
        while (shown != target)
        {
            shown += Math.Clamp(target - shown, -step, step);
            pointText.Value = Format.Number(shown);
            yield return Wait.Frame;
        }
    }
}
