using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A hero's portrait on a battle's screen (the piece "interface/duel-portrait"). It flashes at a hit, and is crossed out while the hero is dead.
/// </summary>
public sealed class Tov_PvpHeroSlot : Component
{
    /// <summary>The seconds for which the portrait flashes.</summary>
    private const float FlashTime = 0.15f;

    public Picture heroIcon;

    /// <summary>The gauge over the portrait of a hero in reserve, which shows how long it still waits. No battle has reserves.</summary>
    public Picture? gauge;

    /// <summary>The cross over the portrait.</summary>
    public Node dead;

    /// <summary>The flash over the portrait.</summary>
    public Picture? hit;

    /// <summary>The flash that runs, or the last one.</summary>
    [State]
    public Routine? hitroutine;

    public void SetHero(Tov_Soldier_Hero hero)
    {
        heroIcon.Sprite = HeroPortrait.Small(hero.unit.id);
        gauge?.Sprite = heroIcon.Sprite;
        gauge?.Fill = 0;
        hit?.Sprite = heroIcon.Sprite;
        hit?.Node.SetActive(false);
        Reset();
    }

    /// <summary>Lets the portrait flash. A hit during a flash doesn't make it longer.</summary>
    public void SetHit()
    {
        if (Node.IsActive && hitroutine is not { IsDone: false })
        {
            hitroutine = StartRoutine(Flash());
        }
    }

    public void SetDead() => ShowDead(true);

    public void Reset() => ShowDead(false);

    /// <summary>Shows how long a reserve still waits, as a part of its whole time. Reserved: no duel has reserves.</summary>
    public void SetGaugeCool(float value)
    {
        gauge?.Node.SetActive(true);
        gauge?.Fill = value;
    }

    private void ShowDead(bool isDead)
    {
        dead.SetActive(isDead);
        heroIcon.IsGrey = isDead;
    }

    private IEnumerator<Wait> Flash()
    {
        hit?.Node.SetActive(true);
        yield return Wait.Seconds(FlashTime);
        hit?.Node.SetActive(false);
    }
}
