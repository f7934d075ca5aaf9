using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A plain formation for both sides, from which others may derive. None does and no map uses it, since all modes that place both sides have classes of their
/// own. So its rules for a hero's numbers, which differ from theirs, have never been balanced.
/// </summary>
public class Tov_Formation : Component, IFormation
{
    /// <summary>The mode of the battle.</summary>
    public Tov_SceneGameType gameType;

    /// <summary>The places of the units. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Whether units are kept away from the field's ends.</summary>
    public bool checkBound;

    public virtual void SetUnit(Node playerRoot, Node enemyRoot) => points = Squad.Points(this, points);

    /// <summary>Gives a hero the numbers that follow from its record.</summary>
    /// <param name="heroData">The hero's record.</param>
    /// <param name="equipDatas">The hero's equipment, in the order of the record's places.</param>
    /// <param name="hero">The unit that gets the numbers.</param>
    public virtual void SetHeroData(Tov_InvenHeroData heroData, Tov_InvenEquipData?[] equipDatas, Tov_Soldier_Hero hero)
    {
        hero.KeepFromFieldEnds(checkBound);

        // An old friend is another hero, who strengthens this one. Here the friend's grade decides how much. In the game's modes its level does.
        var owner = new HeroOwner
        {
            Equipment = key => Array.Find(equipDatas, piece => piece?.invenKey == key),
            Lanterns = [],
            FriendBand = key => hero.sideLayer == Tov_SideLayer.Player ? Tov_UserInfo.Instance.heroInven.GetItem(key)?.grade : null,
        };

        // With MeasuresDefence, a buff on the defence is a part of the defence that the hero has after all bonuses.
        new TemplateStatistics(hero, heroData, owner) { MeasuresDefence = true }.Apply();
    }
}
