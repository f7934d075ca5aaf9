/*
 * Takes calls for the moments at which units could speak, such as a boss's arrival or a rescue;
 * the bodies are empty, so nothing shows.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What units say.</summary>
public sealed class Tov_BubbleManager : kISingleton<Tov_BubbleManager>
{
    public void EnemyBossInBubble()
    {
    }

    public void EnemyBossDieBubble()
    {
    }

    public void PlayerHeroSkillBubble()
    {
    }

    public void EnemyHeroInBubble(Node unit)
    {
    }

    public void EnemyHeroDieBubble(Node unit)
    {
    }

    public void RescueBubble(Node unit)
    {
    }

    public void EnemyRunBubble()
    {
    }
}
