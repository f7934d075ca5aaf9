using Stagecraft;

namespace Hollin.TovRPG;

// What happens to all others while a hero casts: they become dark, and they stand still.
public sealed partial class Tov_UnitManager
{
    /// <summary>Fades the units' colours.</summary>
    /// <param name="except">The hero who keeps its own colour.</param>
    /// <param name="color">The new colour.</param>
    /// <param name="type">0 for both sides, 1 for the player's, 2 for the enemy's.</param>
    public void ChangeUnitColor(Node? except, Colour color, int type)
    {
        colorRoutine?.Stop();
        colorRoutine = StartRoutine(ColorChangeAnim(except, color, type));
    }

    /// <summary>Slows the animations of all units except one hero. Their state machines wait until the speed is 1 again.</summary>
    public void UnitAnimSlow(Node? except, float slow)
    {
        Slow(playerSoldiers, null, slow);
        Slow(playerHeros, except, slow);
        Slow(enemySoldiers, null, slow);
        Slow(enemyHeros, except, slow);
    }

    private static void Slow(List<Node> units, Node? except, float slow)
    {
        foreach (Tov_Soldier soldier in Present(units))
        {
            if (soldier.Node == except)
            {
                continue;
            }

            soldier.sfsm.Pause = slow != 1;
            if (slow == 1)
            {
                // A unit that something has made quicker or slower gets that speed back.
                soldier.conditionManager.Pace.Animate();
            }
            else
            {
                soldier.anim.Speed = slow;
            }
        }
    }

    private IEnumerator<Wait> ColorChangeAnim(Node? except, Colour color, int type)
    {
        Colour now = Present(type >= 2 ? enemySoldiers : playerSoldiers).FirstOrDefault()?.anim.Get<Tov_SpriteColor>()?.GetSpriteColor() ?? Colour.White;
        return ColourFade.Run(now, color, colour => Tint(except, colour, type));
    }

    private void Tint(Node? except, Colour colour, int type)
    {
        if (type is 0 or 1)
        {
            SetColour(playerSoldiers, null, colour);
            SetColour(playerHeros, except, colour);
        }

        if (type is 0 or 2)
        {
            SetColour(enemySoldiers, null, colour);
            SetColour(enemyHeros, null, colour);
        }
    }

    private static void SetColour(List<Node> units, Node? except, Colour colour)
    {
        foreach (Tov_Soldier soldier in Present(units))
        {
            if (soldier.Node != except)
            {
                soldier.anim.Get<Tov_SpriteColor>()?.SetSpriteColor(colour);
            }
        }
    }
}
