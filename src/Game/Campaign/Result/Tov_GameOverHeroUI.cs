using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the fallen squad. Reserved: no screen uses it.</summary>
public sealed class Tov_GameOverHeroUI : Component
{
    private const int Places = 5;

    /// <summary>The places of the heroes.</summary>
    public Node[] heropos = [];

    /// <summary>The heroes' figures, by place.</summary>
    [State]
    public Node?[]? heroObject;

    /// <summary>The number of figures.</summary>
    [State]
    public int heroCount;

    /// <summary>Whether the screen has started, so that figures can be made on it.</summary>
    [State]
    public bool started;

    public void SetHero(int[] heros) => StartRoutine(DelaySetHero(heros));

    /// <summary>Makes one figure a frame, as soon as the screen has started.</summary>
    /// <param name="heros">The ids of the heroes, by place. 0 leaves a place empty.</param>
    public IEnumerator<Wait> DelaySetHero(int[] heros)
    {
        while (!started)
        {
            yield return Wait.Frame;
        }

        heroObject = new Node?[Places];
        heroCount = 0;
        foreach ((int i, int id) in heros.Take(Math.Min(Places, heropos.Length)).Index())
        {
            if (id == 0)
            {
                continue;
            }

            // Making all figures in one frame would hold up the screen.
            yield return Wait.Frame;
            Node? hero = Tov_AssetLoader.Instance.InstantiateFromFile("hero", id.ToString(CultureInfo.InvariantCulture));
            if (hero == null)
            {
                continue;
            }

            hero.SetParent(heropos[i], keepWorld: false);
            HeroPortrait.Pose(hero, "die");
            heroObject[i] = hero;
            heroCount++;
        }
    }

    /// <summary>Removes the figures and hides the screen. It must be shown again before the next <see cref="SetHero"/>.</summary>
    public void Reset()
    {
        foreach (Node? hero in heroObject ?? [])
        {
            hero?.Destroy();
        }

        heroObject = null;
        Node.SetActive(false);
    }

    protected override void OnStarted() => started = true;
}
