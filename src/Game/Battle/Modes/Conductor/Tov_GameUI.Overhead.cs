using Stagecraft;

namespace Hollin.TovRPG;

// What floats over the field: numbers, marks, and the words of heroes.
public partial class Tov_GameUI
{
    /// <summary>The most numbers that show at once, since more can't be read. The largest stay.</summary>
    private const int MostNumbers = 6;

    /// <summary>
    /// The copies of each kind of number that are made in advance, so that none has to be made during a fight. That is more than enough for <see
    /// cref="MostNumbers"/>.
    /// </summary>
    private const int PoolSize = 50;

    // The pools of the numbers: of those for damage that heroes do, and of all others.
    private const string HeroNumbers = "DmgNumber_Hero";
    private const string OtherNumbers = "DmgNumber";

    /// <summary>The parent of numbers, labels and bubbles.</summary>
    public Node? uiPosition;

    /// <summary>The template of the numbers for damage that heroes do.</summary>
    public Node? inGameNumber;

    /// <summary>The template of the numbers for all other damage.</summary>
    public Node? inGameNumberS;

    /// <summary>The template of the mark over a soldier whom a hero's critical hit has killed at once.</summary>
    public Node? soldierKill;

    // The panels that show what heroes say.
    public Tov_ScenarioEventPanel? enemyEvent;
    public Tov_ScenarioEventPanel? playerEvent;

    private readonly List<InGameNumber> numbers = [];

    private void PrepareOverhead()
    {
        MakePool(OtherNumbers, inGameNumberS);
        MakePool(HeroNumbers, inGameNumber);
        Tov_BubbleManager.Instance.gameUI = uiPosition;
        if (uiPosition != null && uiPosition.Get<OverheadLayout>() == null)
        {
            // It keeps the labels from covering each other.
            uiPosition.Add<OverheadLayout>();
        }
    }

    /// <summary>
    /// Shows the damage of a hit over the unit, or adds it to the number of the hit just before. It shows nothing if there are enough larger numbers, or if
    /// the result has taken the place of this screen.
    /// </summary>
    /// <param name="target">The unit that was hit, or its body.</param>
    /// <param name="dmg">The damage, before the unit's defence.</param>
    /// <param name="bHero">Whether a hero has done it.</param>
    public void CreateDamageNumber(Node target, int dmg, bool bHero)
    {
        if ((bHero ? inGameNumber : inGameNumberS) is not { } template || uiPosition is { IsActive: false })
        {
            return;
        }

        numbers.RemoveAll(static shown => !shown.Exists() || !shown.Node.IsActive);
        foreach (InGameNumber shown in numbers)
        {
            if (shown.TryAdd(target, dmg))
            {
                return;
            }
        }

        if (numbers.Count >= MostNumbers)
        {
            // Only a larger number takes the place of the smallest one.
            InGameNumber least = numbers.MinBy(static shown => shown.Sum)!;
            if (least.Sum >= dmg)
            {
                return;
            }

            numbers.Remove(least);
            least.Leave();
        }

        AddNumber(template, pool: bHero ? HeroNumbers : OtherNumbers, target, dmg);
    }

    private void AddNumber(Node template, string pool, Node target, int dmg)
    {
        Node made = Tov_Utility.Instantiate(template, pool, uiPosition);

        // A copy that comes from the pool still has the pool as its parent.
        made.SetParent(uiPosition, keepWorld: false);
        if (made.Get<InGameNumber>() is { } number)
        {
            number.poolName = pool;
            number.target = target;
            number.SetNumber(dmg);
            numbers.Add(number);
        }
    }

    /// <summary>Marks the place where a hero's critical hit has killed a soldier at once.</summary>
    public void SetSoldierKill(Node target)
    {
        if (soldierKill != null && Stage.Copy(soldierKill, uiPosition ?? Node).Get<Tov_UI_SoldierKill>() is { } mark)
        {
            mark.target = target;
            mark.SetSoldierKill();
        }
    }

    /// <summary>Shows what one of the enemy's heroes says.</summary>
    /// <param name="soldier">The unit that speaks.</param>
    /// <param name="type">The occasion, such as <see cref="Tov_ScenarioEventPanel.Skill"/>.</param>
    public void SetEnemyEventPanel(Tov_Soldier soldier, int type) => Speak(enemyEvent, soldier, type);

    /// <summary>Does the same for one of the player's heroes.</summary>
    public void SetPlayerEventPanel(Tov_Soldier soldier, int type) => Speak(playerEvent, soldier, type);

    private static void Speak(Tov_ScenarioEventPanel? panel, Tov_Soldier soldier, int type)
    {
        // If the player hasn't cast the skill, the strip that announces it already has the hero's line.
        if (type == Tov_ScenarioEventPanel.Skill && soldier is Tov_Soldier_Hero { IsByHand: false })
        {
            return;
        }

        // Where the screen itself is hidden, the panel stays hidden too.
        panel?.Node.SetActive(true);
        if (panel is { Node.IsActive: true })
        {
            panel.SetPanel(soldier, type);
        }
    }

    private static void MakePool(string name, Node? template)
    {
        if (template != null)
        {
            kObjectPool.Instance.CreatePooledObject(name, PoolSize, template);
        }
    }
}
