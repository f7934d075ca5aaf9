using Stagecraft;

namespace Hollin.TovRPG;

// What a hero who is about to cast must know of the others, and what happens to them during the cast: they stand still and, if the hero casts by hand, become
// dark.
public sealed partial class Tov_UnitManager
{
    /// <summary>The colour to which the last fade of the units has come. The next one begins there, since it may have broken off the last.</summary>
    private Colour shade = Colour.White;

    /// <summary>The summoned weapons that run across the field now and blow away whomever they meet.</summary>
    internal List<Tov_Summon_Pic> Waves { get; } = [];

    /// <summary>Whether one of the <see cref="Waves"/> will blow the unit away within some seconds.</summary>
    internal bool IsWaveComingTo(Tov_Soldier unit, float seconds)
    {
        foreach (Tov_Summon_Pic wave in Waves)
        {
            if (wave.Reaches(unit, seconds))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Fades the units' colours.</summary>
    /// <param name="except">The hero who keeps its own colour, because the player has cast its skill by hand, or null.</param>
    /// <param name="color">The new colour.</param>
    /// <param name="sides">
    /// The sides whose colours change. All their units begin with the colour to which the last fade has come. So whoever lets units become light again names
    /// the sides that have become dark.
    /// </param>
    public void ChangeUnitColor(Node? except, Colour color, DimmedSides sides)
    {
        colorRoutine?.Stop();
        colorRoutine = StartRoutine(ColorChangeAnim(except, color, sides));
    }

    /// <summary>Slows the animations of all units except one hero. Their state machines wait until the speed is 1 again.</summary>
    /// <param name="except">The hero, of either side, or null.</param>
    /// <param name="slow">The speed of the animations: 0 stops them, and 1 is the usual speed.</param>
    public void UnitAnimSlow(Node? except, float slow)
    {
        SetAnimationSpeed(playerSoldiers, except: null, slow);
        SetAnimationSpeed(playerHeros, except, slow);
        SetAnimationSpeed(enemySoldiers, except: null, slow);
        SetAnimationSpeed(enemyHeros, except, slow);
    }

    private static void SetAnimationSpeed(List<Node> units, Node? except, float speed)
    {
        foreach (Tov_Soldier soldier in Present(units))
        {
            if (soldier.Node == except)
            {
                continue;
            }

            soldier.sfsm.Pause = speed != 1;
            bool isFalling = soldier.anim.GetFlag("die");
            if (!isFalling)
            {
                soldier.conditionManager.Pace.Hold(speed);
            }
        }
    }

    private IEnumerator<Wait> ColorChangeAnim(Node? except, Colour goal, DimmedSides sides) => ColourFade.Run(shade, goal, faded =>
    {
        shade = faded;
        foreach (Tov_SpriteColor unit in Colours(except, sides))
        {
            // A unit that is fading away, or stands in front of the hero, stays as transparent as it is.
            unit.SetSpriteColor(faded.WithAlpha(unit.GetSpriteColor().A));
        }
    });

    /// <summary>The colours of the units on some sides, except those of one hero.</summary>
    private IEnumerable<Tov_SpriteColor> Colours(Node? except, DimmedSides sides)
    {
        IEnumerable<Node> players = sides == DimmedSides.Enemies ? [] : playerSoldiers.Concat(playerHeros);
        IEnumerable<Node> enemies = sides == DimmedSides.Players ? [] : enemySoldiers.Concat(enemyHeros);
        IEnumerable<Tov_Soldier> dimmed = Present(players.Concat(enemies).Where(unit => unit != except));
        return dimmed.Select(static unit => unit.anim.Get<Tov_SpriteColor>()).OfType<Tov_SpriteColor>();
    }
}
