using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The squad takes its bow.</summary>
public sealed class Tov_ResultHeroUI : Component
{
    private const float Distance = 150;

    public Tov_ResultHeroPanel[] heroPanels = [];

    [State]
    public Action? gaugesDoneAction;

    [State]
    public Node[] levelUpEffect = [];

    [State]
    public int heroCount;

    /// <summary>Experience for each hero.</summary>
    [State]
    public int getExp;

    public void SetHero(Tov_InvenHeroData[] heros, int exp)
    {
        getExp = exp;
        heroCount = Math.Min(heros.Length, heroPanels.Length);
        for (int i = 0; i < heroPanels.Length; i++)
        {
            Tov_ResultHeroPanel panel = heroPanels[i];
            panel.Node.SetActive(i < heroCount);
            if (i < heroCount)
            {
                panel.SetHero(heros[i], exp);
                panel.levelupEff = levelUpEffect.ElementAtOrDefault(i);
                Place place = panel.Node.UsePlace();
                place.Position = place.Position with { X = (i - ((heroCount - 1) / 2f)) * Distance };
            }
        }

        Tov_UserInfo.Instance.RefreshBattlePoints();
    }

    public IEnumerator<Wait> HeroLevelUp()
    {
        foreach (Tov_ResultHeroPanel panel in heroPanels.Take(heroCount))
        {
            panel.FillGauge(getExp);
        }

        yield return Wait.Seconds(1);
        gaugesDoneAction?.Invoke();
    }

    public void StarAnimEnd() => StartRoutine(HeroLevelUp());

    public void Reset()
    {
        foreach (Tov_ResultHeroPanel panel in heroPanels)
        {
            panel.Reset();
        }

        Node.SetActive(false);
    }
}
