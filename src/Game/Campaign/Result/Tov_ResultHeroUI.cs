using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the squad after a victory, with what each hero has gained.</summary>
public sealed class Tov_ResultHeroUI : Component
{
    /// <summary>The distance between two heroes, in units of the screen.</summary>
    private const float Distance = 150;

    /// <summary>The seconds after which the gauges have reached their new fill.</summary>
    private const float GaugeTime = 1;

    public Tov_ResultHeroPanel[] heroPanels = [];

    /// <summary>Runs when the gauges have reached their new fill.</summary>
    [State]
    public Action? gaugesDoneAction;

    /// <summary>The effects that celebrate a new level, by place.</summary>
    [State]
    public Node[] levelUpEffect = [];

    [State]
    public int heroCount;

    /// <summary>Shows the heroes side by side, and credits their experience.</summary>
    public void SetHero(Tov_InvenHeroData[] heros, int exp)
    {
        heroCount = Math.Min(heros.Length, heroPanels.Length);
        for (int i = 0; i < heroPanels.Length; i++)
        {
            Tov_ResultHeroPanel panel = heroPanels[i];
            panel.Node.SetActive(i < heroCount);
            if (i < heroCount)
            {
                panel.SetHero(heros[i], exp);
                panel.levelupEff = levelUpEffect.ElementAtOrDefault(i);

                // The middle of the row is at 0.
                float x = (i - ((heroCount - 1) / 2f)) * Distance;
                MoveTo(panel.Node, x);
                if (panel.levelupEff != null)
                {
                    MoveTo(panel.levelupEff, x);
                }
            }
        }

        // Heroes with a new level are stronger.
        Tov_UserInfo.Instance.RefreshBattlePoints();

        static void MoveTo(Node node, float x)
        {
            Place place = node.UsePlace();
            place.Position = place.Position with { X = x };
        }
    }

    /// <summary>Lets the gauges of all heroes run to their new fill.</summary>
    public IEnumerator<Wait> HeroLevelUp()
    {
        foreach (Tov_ResultHeroPanel panel in heroPanels.Take(heroCount))
        {
            panel.FillGauge();
        }

        yield return Wait.Seconds(GaugeTime);
        gaugesDoneAction?.Invoke();
    }

    public void Reset()
    {
        foreach (Tov_ResultHeroPanel panel in heroPanels)
        {
            panel.Reset();
        }

        Node.SetActive(false);
    }

    /// <summary>Reserved: nothing calls it. <see cref="Tov_ResultUI"/> starts the gauges after the stars.</summary>
    public void StarAnimEnd() => StartRoutine(HeroLevelUp());
}
