using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the five heroes who would be combined, and asks whether to do it.</summary>
public sealed class Tov_Popup_HeroComposition : CombineQuestion
{
    public Tov_HeroIcon_F[] heroIcons = [];

    /// <summary>The names below the icons.</summary>
    public Text[] names = [];

    /// <summary>Says what is used up, and warns of what heroes who stay would lose.</summary>
    public Text words;

    [State]
    public Tov_InvenHeroData[] selectHero = [];

    public override void SetPopup()
    {
        HeroIcons.Show(heroIcons, selectHero, markNew: true);
        HashSet<int> missed = HeroParting.MissedFriends(selectHero);
        foreach ((Text name, Tov_InvenHeroData hero) in names.Zip(selectHero))
        {
            name.Value = LeavingHero.Name(hero, missed);
        }

        words.Value = Tov_Language.STR_UI("Text_combine_question") + HeroParting.Warnings(selectHero);
        ShowOutcome(CombineChance.Heroes, selectHero[0].worth);
    }
}

/// <summary>Shows the hero who has come of five others, in the light of the hero's rank.</summary>
public sealed class Tov_Popup_HeroCompResult : HeroPrizePopup
{
    public Picture rays;

    /// <summary>Says whether the player has another copy of the hero. Without one the hero counts as new.</summary>
    public Text title;

    protected override string Line => RankTexts.Received(heroData.worth, HeroPortrait.Name(heroData.heroId));

    public override void SetPopup()
    {
        base.SetPopup();
        bool isCopy = Tov_UserInfo.Instance.heroInven.GetItems().Any(hero => hero.heroId == heroData.heroId && hero.invenKey != heroData.invenKey);
        title.Value = Tov_Language.STR_UI(isCopy ? "Text_spare_hero" : "Text_new_hero");
        rays.Sprite = RankLook.Rays(heroData.worth);
    }
}

/// <summary>The card of a hero who would leave, with the name below it. Its template is <c>popup/leaving-hero</c>.</summary>
public sealed class LeavingHero : Component
{
    public Tov_HeroIcon_F icon;
    public Text heroName;

    /// <summary>The hero's name, which is red if others would get weaker without this friend.</summary>
    /// <param name="hero">The hero who would leave.</param>
    /// <param name="missed">What <see cref="HeroParting.MissedFriends"/> says.</param>
    public static string Name(Tov_InvenHeroData hero, HashSet<int> missed)
    {
        string name = HeroPortrait.Name(hero.heroId);
        return missed.Contains(hero.heroId) ? $"<color={Ink.Loss}>{name}</color>" : name;
    }

    public void Show(Tov_InvenHeroData hero, HashSet<int> missed)
    {
        icon.SetIcon(hero, updateNewMark: false);
        heroName.Value = Name(hero, missed);
    }
}

/// <summary>Shows the heroes who would retire, the best first, and asks whether to do it.</summary>
public sealed class Tov_Popup_Decomposition : Tov_Popup
{
    /// <summary>The highest number of cards that show.</summary>
    private const int MostCards = 4;

    /// <summary>The width of a card with the gap to the next one, that gap, and the height of the row, as in the popup's template.</summary>
    private const int CardWidth = 100, CardGap = 8, CardHeight = 130;

    /// <summary>The question, which tells how many heroes would retire and names the rarest.</summary>
    public Text decompCount;

    public CellList cards;

    /// <summary>The number of heroes for whom there is no card.</summary>
    public Text others;

    [State]
    public List<Tov_InvenHeroData> heroes = [];

    public override void SetPopup()
    {
        Tov_InvenHeroData[] best = [.. heroes.OrderByDescending(static hero => (hero.worth, hero.grade, hero.level))];
        int shown = Math.Min(best.Length, MostCards);
        HashSet<int> missed = HeroParting.MissedFriends(heroes);
        cards.Show(best.Take(shown), (LeavingHero card, Tov_InvenHeroData hero) => card.Show(hero, missed));
        cards.Node.UsePlace().Size = new Vector2((shown * CardWidth) - CardGap, CardHeight);
        others.Node.SetActive(best.Length > shown);
        others.Value = Format.Gain(best.Length - shown);

        // Heroes of the highest rank that can retire are hard to replace, so they are named.
        IEnumerable<Tov_InvenHeroData> rare = best.Where(static hero => hero.worth == HeroParting.LastRankToLeave);
        string[] names = [.. rare.Select(static hero => HeroPortrait.Name(hero.heroId))];
        decompCount.Value = names.Length > 0
            ? Tov_Language.STR("value_popup_decomposition_best", Format.Number(heroes.Count), $"<color={Ink.Loss}>{HeroParting.NameList(names)}</color>")
            : Tov_Language.STR("value_popup_decomposition_count", Format.Number(heroes.Count));
        decompCount.Value += HeroParting.Warnings(heroes);
    }
}

/// <summary>Shows what retired heroes have left.</summary>
public sealed class Tov_Popup_DecompResult : Tov_Popup
{
    public PartingGifts getItemNums;
    public Node scenery;

    /// <summary>The places on which the heroes wave goodbye, from the middle outwards.</summary>
    public Node[] places = [];

    /// <summary>The ids of the heroes who have retired, the best first. If there are more than places, the others aren't shown.</summary>
    [State]
    public int[] heroes = [];

    [State]
    public (Tov_Property Item, int Count)[] rewardItems = [];

    public override void SetPopup()
    {
        getItemNums.Show(rewardItems, received: true);
        HeroPortrait.Stand(heroes, places, "victory");
    }

    /// <summary>Lets only the first gift fly, since five flourishes would hide the numbers.</summary>
    protected override void OnStarted()
    {
        if (rewardItems is [var (item, count), ..])
        {
            Flourish.ToPurse(scenery, item, count);
        }
    }
}
