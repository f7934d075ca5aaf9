using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The signs of a unit's conditions. Some show on the body, such as ice, and the others above the head. Both kinds have an icon.
public sealed partial class Tov_UnitUIManager
{
    /// <summary>The seconds for which the pieces of bursting ice show.</summary>
    private const float IceBreakTime = 0.5f;

    /// <summary>
    /// Where the icon of a soldier's sign stands, seen from the point above the soldier's head: beside the gauge, since the numbers of damage are above it.
    /// </summary>
    private static readonly Vector2 BesideGauge = new(-0.5f, 0.16f);

    // A sign on the body hangs at the feet, so the height of its icon is counted from the top of the head. The icon is above a hero's gauges, but beside a
    // soldier's.
    private const float HeroIconHeight = 0.7f;
    private const float SoldierIconHeight = -0.1f;

    /// <summary>The conditions whose signs show on the body.</summary>
    private const Tov_Condition OnBody = Tov_Condition.Invincible | Tov_Condition.Poison | Tov_Condition.Shock | Tov_Condition.Freezing
        | Tov_Condition.Miss | Tov_Condition.Slow | Tov_Condition.Blood | Tov_Condition.revival;

    /// <summary>The size of the ice around a frozen unit, 0 to 3.</summary>
    public int conditionSize;

    /// <summary>The step of the row in which signs stand, in world units; see <see cref="Arrange"/>.</summary>
    public float uiSpace;

    /// <summary>The signs that show, by their conditions.</summary>
    [State]
    public Dictionary<Tov_Condition, Node> conditionUIs = [];

    /// <summary>Makes the signs of all units. Without a battle there is none.</summary>
    private static Tov_InGameUIManager? SignMaker => Tov_SceneController.InstanceOrNone?.Get<Tov_InGameUIManager>();

    /// <summary>Shows the sign of a condition, unless it shows already.</summary>
    public void AddCondition(Tov_Condition cc)
    {
        if (conditionUIs.ContainsKey(cc) || SignMaker?.GetConditionUI(cc, conditionSize) is not { } sign)
        {
            return;
        }

        conditionUIs.Add(cc, sign);
        bool isHero = Get<Tov_Soldier>()?.unit.unitType == Tov_UnitType.HERO;
        if ((cc & OnBody) != 0)
        {
            Hang(sign, Node);
            LiftIcon(sign, isHero);
            return;
        }

        Hang(sign, posObject);
        if (!isHero)
        {
            sign.Find("icon")?.LocalPosition = BesideGauge;
        }

        Arrange();
    }

    /// <summary>Puts the icon of a sign on the body above the unit's head.</summary>
    private void LiftIcon(Node sign, bool isHero)
    {
        float head = Get<Tov_Unit>()?.height ?? 0;
        sign.Find("icon")?.LocalPosition = isHero
            ? new Vector2(0, head + HeroIconHeight)
            : new Vector2(BesideGauge.X, head + SoldierIconHeight);
    }

    /// <summary>Removes the sign of a condition, if it shows.</summary>
    public void RemoveCondition(Tov_Condition cc)
    {
        if (!conditionUIs.Remove(cc, out Node? sign))
        {
            return;
        }

        sign.Destroy();
        if (cc == Tov_Condition.Freezing)
        {
            // By the rules of the game the other signs don't close the gap now, but only when they are next arranged.
            StartRoutine(RemoveFreezing());
        }
        else
        {
            Arrange();
        }
    }

    /// <summary>Removes the signs of all conditions.</summary>
    public void RemoveAll()
    {
        foreach (Node sign in conditionUIs.Values)
        {
            sign.Destroy();
        }

        conditionUIs.Clear();
    }

    /// <summary>Shows how the ice around the unit bursts.</summary>
    public IEnumerator<Wait> RemoveFreezing()
    {
        if (SignMaker?.UnFreezingUI() is not { } pieces)
        {
            yield break;
        }

        Hang(pieces, Node);
        yield return Wait.Seconds(IceBreakTime);
        pieces.Destroy();
    }

    /// <summary>Puts a sign on its place at the unit or above its head.</summary>
    private void Hang(Node sign, Node? place)
    {
        sign.SetParent(place, keepWorld: false);
        sign.LocalPosition = Home(sign);
    }

    /// <summary>The usual place of a sign. One on the body follows the unit's picture, which may be drawn beside the unit's true place in a throng.</summary>
    private Vector2 Home(Node sign) => new(sign.Parent == Node ? localFigureShift : 0, 0);

    /// <summary>
    /// Puts all signs in a row from left to right. By the rules of the game those on the body move too, so ice may stand beside the unit instead of around it.
    /// Counted in steps of <see cref="uiSpace"/>, two signs stand at -1 and 1, three at -2, 0 and 3, and four at -3, -1, 2 and 5.
    /// </summary>
    private void Arrange()
    {
        int place = 1 - conditionUIs.Count;
        int toNext = 2;
        foreach (Node sign in conditionUIs.Values)
        {
            sign.LocalPosition = Home(sign) + new Vector2(uiSpace * place, 0);
            place += toNext;
            toNext = 3;
        }
    }
}
