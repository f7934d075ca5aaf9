using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places the raid squad. The hero of the first slot leads. There always is one, since a raid begins only with a full squad.</summary>
public sealed class Tov_RaidStartFormation : Component
{
    /// <summary>The places of the units. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Whether the squad is kept away from the field's ends.</summary>
    public bool checkBound;

    /// <summary>Places the squad.</summary>
    public void SetUnit(Node playerRoot)
    {
        points = Squad.Points(this, points);
        Squad.FindSharedElement(Tov_UserInfo.Instance.raidSlot.slotInfos);
        int placed = 0;
        foreach (Tov_FomationPoint point in points)
        {
            if (!Squad.IsForHero(point) || Tov_UserInfo.Instance.raidSlot.SlotInfo(point.orderNumber) is not { heroId: > 0 } slot)
            {
                continue;
            }

            string group = GroupOf(placed);
            Tov_Soldier_Hero? hero = Squad.Place(slot.heroId, point, Tov_SideLayer.Player, playerRoot, group);
            if (hero == null)
            {
                continue;
            }

            placed++;
            if (point.orderNumber == 0)
            {
                Squad.Lead(hero);
            }

            Tov_UnitManager.Instance.AddUnitInGroup(group, hero.Node);
            hero.SetSoldier();
            SetHeroData(slot.invenKey, hero);
            Squad.Charge(hero, slot.coolDown, point);
            Squad.Strengthen(hero, point);
        }
    }

    /// <summary>The group of a hero. Those who follow the first five would be reserves, each in a group of its own. No formation places so many.</summary>
    /// <param name="number">The hero's number among those who are placed, counted from 0.</param>
    private static string GroupOf(int number) => number < SquadRules.Size ? Squad.Group : $"{Squad.Group}_{number - SquadRules.Size + 1}";

    /// <summary>Gives a hero the numbers of the player's own copy. A hero whom the player doesn't have keeps its template's numbers.</summary>
    public void SetHeroData(int invenKey, Tov_Soldier_Hero hero)
    {
        hero.KeepFromFieldEnds(checkBound);
        if (Tov_UserInfo.Instance.heroInven.GetItem(invenKey) is { } data)
        {
            new HeroStatistics(hero, data, HeroOwner.Player()) { MeasuresDefence = true }.Apply();
        }
        else
        {
            // The hero still needs its place on the battle's screen, which it otherwise gets with its numbers.
            Tov_SceneController.Instance.SetHero(hero);
        }
    }

    // The formation's name and number. Reserved: nothing uses them.

    public string fomationName = "";

    public int fomId;
}
