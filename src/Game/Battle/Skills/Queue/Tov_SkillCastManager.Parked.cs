using Stagecraft;

namespace Hollin.TovRPG;

// The heroes of the player who can't cast yet, because somebody else does or because they are frozen, for example. Outside of duels they don't queue.
public sealed partial class Tov_SkillCastManager
{
    /// <summary>The player's hero whose turn comes next.</summary>
    public Tov_Soldier_Hero? playerSkillHero;

    /// <summary>The player's hero whose turn comes after that.</summary>
    public Tov_Soldier_Hero? nextSkillHero;

    /// <summary>Lets a hero of the player wait. There is room for two, and another one takes the place of the second.</summary>
    private void Park(Tov_Soldier_Hero hero)
    {
        playerSkill = true;
        if (playerSkillHero == null)
        {
            playerSkillHero = hero;
        }
        else
        {
            nextSkillHero = hero;
        }
    }

    /// <summary>Lets the player's waiting hero cast, or forgets it if it has died.</summary>
    private void CastParked()
    {
        if (playerSkillHero is not { isDead: false } hero || !hero.Exists())
        {
            // If the hero comes back to life, it must ask anew. A charged hero who casts by itself does that only once.
            playerSkillHero?.waitSkill = false;

            // The second hero, if there is one, is asked in the next frame. The screen is told the same as after a cast: this hero is done.
            MoveUpParked();
            playerSkill = playerSkillHero != null;
            Screen?.SkillEnd();
        }
        else if (TryCast(hero))
        {
            MoveUpParked();
            SkillCasting(hero, hasWaited: true);
        }
    }

    /// <summary>Lets the second parked hero take the place of the first.</summary>
    private void MoveUpParked()
    {
        playerSkillHero = nextSkillHero;
        nextSkillHero = null;
    }
}
