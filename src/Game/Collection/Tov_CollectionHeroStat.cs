/*
 * Fills the page from the selected entry's hero id: Show sets badges, icon, numbers, partners and
 * skills first, then leaves the story and reward to the base page.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a hero's numbers and skills at level 1, without equipment or bonuses from other heroes.</summary>
public sealed class Tov_CollectionHeroStat : BookPage
{
    public Text heroName;
    public Picture heroWorth, element, gender;
    public Tov_HeroIcon_F heroIcon;
    public HeroStatLines stats;
    public HeroSkillBlock skills;
    public HeroPartners partners;

    public override void Show(Tov_BookInfo entry)
    {
        SetHeroStat(entry.bookId);
        base.Show(entry);
    }

    public void SetHeroStat(int heroId)
    {
        // The id needs a row here. Without one, reading its rarity throws, and Show never reaches
        // the story and reward.
        CharacterData.Param row = Tov_Data.Instance.GetHeroParam(heroId)!;
        heroName.Value = HeroPortrait.Name(heroId);
        heroWorth.Sprite = HeroBadges.Rank(row.Rarity);
        element.Sprite = HeroBadges.Element(row.Element);
        gender.Sprite = HeroBadges.Gender(heroId);
        // The rarity comes from the hero's row, whereas the list's cell takes it from the entry's
        // worth, so both must agree for the icons to match.
        heroIcon.SetIcon(heroId, grade: 0, level: 0, overPower: 0, row.Rarity, row.Element);
        stats.ShowBase(heroId);
        SetConnection(heroId);
        SetHeroSkill(heroId);
    }

    public void SetConnection(int heroId) => partners.Show(heroId);

    public void SetHeroSkill(int heroId) => skills.Show(heroId);
}
