using Hollin.TovRPG;

namespace Playtest;

/// <summary>Checks the screen of a duel while it is fought.</summary>
public static class DuelWatch
{
    /// <summary>Whether the cards of the skill order show the queue: the same heroes in the same order, with the same marks.</summary>
    public static bool CardsMatchQueue
    {
        get
        {
            if (Tov_SceneController.Instance.gameUI is not DuelUI screen)
            {
                return false;
            }

            IEnumerable<(string Hero, bool IsMarked)> cards = screen.skillOrder.skillItems
                .Select(static card => card.Get<Tov_PvpSkillItem>()!)
                .Select(static card => (card.heroName.Value, card.condition.Node.ActiveSelf));
            IEnumerable<(string Hero, bool IsMarked)> queue = Tov_UnitManager.Instance.skillCastManager.QueueList
                .Select(static entry => (HeroPortrait.Name(entry.hero!.unit.id), entry.isStiff));
            return cards.SequenceEqual(queue);
        }
    }
}
