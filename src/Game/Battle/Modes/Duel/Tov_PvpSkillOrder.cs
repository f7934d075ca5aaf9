using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The queue of skills as a column of cards. During the fight the queue tells it of every change, so there is one card for each entry, at the same index. In
/// every frame the cards slide towards the places of their indexes.
/// </summary>
public sealed class Tov_PvpSkillOrder : Component, ISkillOrder
{
    /// <summary>How far to the right of its place a new card begins.</summary>
    private const float SlideIn = 95;

    /// <summary>How fast a card slides, in units a second for each unit that it has still to go. So it begins fast and arrives gently.</summary>
    private const float Pace = 20;

    /// <summary>The distance from its place at which a card counts as arrived.</summary>
    private const float Arrived = 1;

    /// <summary>The places of the cards from the top down. If there were ever more cards than places, the others would lie on the last one.</summary>
    public Node[] skillPos = [];

    /// <summary>The model of the player's cards, and that of the enemy's.</summary>
    public Node[] skillObject = [];

    /// <summary>The mark on the card whose skill is playing.</summary>
    public Node actionObject;

    /// <summary>The frame that shows while there is a card.</summary>
    public Node reserveObject;

    /// <summary>The cards, in the order of the queue.</summary>
    [State]
    public List<Node> skillItems = [];

    /// <summary>
    /// Adds a hero's card. It is called before the queue adds the entry, and finds the same place: before those who can't cast, unless the hero is
    /// one of them.
    /// </summary>
    public void AddSkill(Tov_Soldier_Hero hero, bool player)
    {
        if (!hero.Exists())
        {
            return;
        }

        Node model = skillObject[player ? 0 : 1];
        Tov_SkillCastManager queue = Tov_UnitManager.Instance.skillCastManager;
        int firstStiff = hero.conditionManager.IsNoSkill() ? -1 : queue.QueueList.FindIndex(static entry => entry.isStiff);
        int index = firstStiff < 0 ? skillItems.Count : firstStiff;
        InsertSkill(hero, index, Stage.Copy(model, model.Parent, before: static card => card.SetActive(true)));
    }

    /// <summary>Puts a new card at an index, beside its place.</summary>
    public void InsertSkill(Tov_Soldier_Hero hero, int index, Node card)
    {
        skillItems.Insert(index, card);
        Card(index).SetSkillInfo(hero);
        Card(index).SetCondition(hero.conditionManager.IsNoSkill());
        card.LocalPosition = Place(index) + new Vector2(SlideIn, 0);
    }

    public void RemoveSkill(int index)
    {
        if (index < skillItems.Count)
        {
            skillItems[index].Destroy();
            skillItems.RemoveAt(index);
        }
    }

    /// <summary>Moves the card of a hero who can't cast any more to the end. The index alone tells which card it is.</summary>
    public void MoveBackSkill(Tov_Soldier_Hero hero, int index)
    {
        Card(index).SetCondition(isStiff: true);
        ChangeSkillPos(index, skillItems.Count - 1);
    }

    public void ConditionAwake(int index) => Card(index).SetCondition(isStiff: false);

    /// <summary>Moves a card to another index. The card and those that it passes jump to their new places.</summary>
    public void ChangeSkillPos(int from, int to)
    {
        Node card = skillItems[from];
        skillItems.RemoveAt(from);
        skillItems.Insert(to, card);
        for (int i = Math.Min(from, to); i <= Math.Max(from, to); i++)
        {
            skillItems[i].LocalPosition = Place(i);
        }
    }

    protected override void OnLateUpdate()
    {
        // At the end of the fight the queue is emptied without telling this column.
        while (Tov_SceneController.Instance.bWillEnd && skillItems.Count > 0)
        {
            RemoveSkill(0);
        }

        for (int i = 0; i < skillItems.Count; i++)
        {
            Slide(i);
        }

        // The mark waits until the first card has arrived, and doesn't show on the card of a hero who can't cast.
        bool hasCard = skillItems.Count > 0;
        reserveObject.SetActive(hasCard);
        bool hasArrived = hasCard && skillItems[0].LocalPosition == Place(0);
        actionObject.SetActive(hasArrived && !Card(0).condition.Node.ActiveSelf);
    }

    private Tov_PvpSkillItem Card(int index) => skillItems[index].Get<Tov_PvpSkillItem>()!;

    private Vector2 Place(int index) => skillPos[Math.Min(index, skillPos.Length - 1)].LocalPosition;

    /// <summary>Slides a card towards its place. A new one waits at the side until the card below it has made room.</summary>
    private void Slide(int index)
    {
        Vector2 now = skillItems[index].LocalPosition;
        int below = index + 1;
        bool isBlocked = below < skillItems.Count && skillItems[below].LocalPosition.Y > Place(below).Y + Arrived;
        Vector2 goal = isBlocked ? Place(index) with { X = now.X } : Place(index);
        skillItems[index].LocalPosition = Vector2.Distance(now, goal) <= Arrived
            ? goal
            : Vector2.Lerp(now, goal, Math.Min(1, Pace * Stage.Clock.Delta));
    }
}
