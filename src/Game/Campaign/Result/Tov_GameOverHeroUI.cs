using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The fallen squad.</summary>
public sealed class Tov_GameOverHeroUI : Component
{
    private const int Places = 5;

    /// <summary>One for each hero.</summary>
    public Node[] heropos = [];

    [State]
    public Node?[]? heroObject;

    [State]
    public int heroCount;

    [State]
    public bool started;

    public void SetHero(int[] heros) => StartRoutine(DelaySetHero(heros));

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
            if (id == 0 || Tov_AssetLoader.Instance.InstantiateFromFile("hero", id.ToString(CultureInfo.InvariantCulture)) is not { } hero)
            {
                continue;
            }

            yield return Wait.Frame;
            hero.SetParent(heropos[i], keepWorld: false);
            HeroPortrait.Pose(hero, "die");
            heroObject[i] = hero;
            heroCount++;
        }
    }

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
