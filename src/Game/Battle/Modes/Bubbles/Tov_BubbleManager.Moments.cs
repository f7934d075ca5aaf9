using Stagecraft;

namespace Hollin.TovRPG;

// The moments at which somebody speaks, and how a bubble is made. What they say is always one of the emoticons, by chance, whatever the moment is.
public sealed partial class Tov_BubbleManager
{
    private const string Package = "bubbleimage";

    // Seconds for which a bubble shows in a battle, and in the lobby, where nobody speaks at present.
    private const int ShortTime = 1;
    private const int LobbyTime = 5;

    /// <summary>The most bubbles that show at once in a battle. More would hide the squad.</summary>
    private const int MostBubbles = 3;

    /// <summary>The number of units that speak when a whole army has something to say.</summary>
    private const int Speakers = 2;

    // Any living unit of the player's side, picked by chance, remarks on the enemy's boss or on a skill. If it is a soldier, it says nothing.

    public void EnemyBossInBubble() => Show(AnyOfArmy(), State.bossIn);

    public void EnemyBossDieBubble() => Show(AnyOfArmy(), State.bossDie);

    public void PlayerHeroSkillBubble() => Show(AnyOfArmy(), State.heroSkill);

    // The unit itself speaks.

    public void EnemyHeroInBubble(Node unit) => Show(unit.Get<Tov_Soldier>(), State.enemyHeroIn);

    public void EnemyHeroDieBubble(Node unit) => Show(unit.Get<Tov_Soldier>(), State.enemyHeroDie);

    public void RescueBubble(Node unit) => Show(unit.Get<Tov_Soldier>(), State.rescue);

    /// <summary>Lets some of the enemy's soldiers speak while their army flees.</summary>
    public void EnemyRunBubble()
    {
        foreach (Tov_Soldier soldier in Units.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.SOLDIER).Take(Speakers))
        {
            Show(soldier, State.enemyRetreat);
        }
    }

    /// <summary>The object that a unit's bubble follows.</summary>
    private static Node Anchor(Tov_Soldier unit) => unit.UnitUIManager?.posObject ?? unit.Node;

    /// <summary>
    /// Lets a unit of the battle speak, if it exists. There are so many soldiers that they only speak when they are rescued or flee. Once the battle's screen has
    /// made room for the result, nobody does.
    /// </summary>
    private void Show(Tov_Soldier? unit, State state, int aniType = Tov_BubbleObject.Pops)
    {
        if (!unit.Exists() || !gameUI.Exists() || !gameUI.IsActive)
        {
            return;
        }

        if (unit.unit.unitType != Tov_UnitType.SOLDIER || state is State.rescue or State.enemyRetreat)
        {
            ShowBubbleMessage(Anchor(unit), state, gameUI, aniType);
        }
    }

    /// <summary>Shows an emoticon over a unit.</summary>
    /// <param name="target">What the bubble follows.</param>
    /// <param name="state">The occasion, which only decides how long the bubble shows.</param>
    /// <param name="parent">The widget below which the bubble lies.</param>
    /// <param name="aniType">The clip with which the bubble opens, such as <see cref="Tov_BubbleObject.Pops"/>.</param>
    public void ShowBubbleMessage(Node target, State state, Node? parent, int aniType)
    {
        if (Create("BubbleObject_emoji", target, parent) is not { } bubble)
        {
            return;
        }

        bubble.SetObject(aniType, state == State.lobby ? LobbyTime : ShortTime);
        lastObject = bubble.Node;
    }

    /// <summary>Makes a bubble, or returns null if too many show in the battle already.</summary>
    private Tov_BubbleObject? Create(string template, Node target, Node? parent)
    {
        bool isInBattle = parent != null && parent == gameUI;
        if (isInBattle && !HasRoom())
        {
            return null;
        }

        Tov_BubbleObject? bubble = Tov_AssetLoader.Instance.InstantiateFromFile(Package, template, parent)?.Get<Tov_BubbleObject>();
        bubble?.target = target;
        return bubble;
    }

    /// <summary>Whether the battle has room for another bubble.</summary>
    private bool HasRoom()
    {
        int bubbles = gameUI!.Children.Count(static child => child.IsActive && child.Get<Tov_BubbleObject>() != null);
        return bubbles < MostBubbles;
    }
}
