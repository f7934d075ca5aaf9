using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the five heroes who would be combined, and asks.</summary>
public sealed class Tov_Popup_HeroComposition : CombineQuestion
{
    public Tov_HeroIcon_F[] heroIcons = [];

    [State]
    public Tov_InvenHeroData[] selectHero = [];

    public override void SetPopup()
    {
        HeroIcons.Show(heroIcons, selectHero, markNew: true);
        ShowOutcome(selectHero[0].worth, mayRise: selectHero[0].worth < HeroParting.TopRank);
    }
}

public sealed class Tov_Popup_HeroCompResult : HeroPrizePopup
{
    protected override string Line => CombineTexts.Received(heroData.worth, HeroPortrait.Name(heroData.heroId));
}

/// <summary>Asks before heroes retire.</summary>
public sealed class Tov_Popup_Decomposition : Tov_Popup
{
    public Text decompCount;

    [State]
    public int selectCount;

    public override void SetPopup() => decompCount.Value = Tov_Language.STR("value_popup_decomposition_count", Format.Number(selectCount));
}

/// <summary>What retired heroes have left.</summary>
public sealed class Tov_Popup_DecompResult : Tov_Popup
{
    public PartingGifts getItemNums;
    public Node scenery;

    [State]
    public (Tov_Property Item, int Count)[] rewardItems = [];

    public override void SetPopup() => getItemNums.Show(rewardItems, received: true);

    /// <summary>The first gift flies for all of them, since five flourishes would hide the numbers.</summary>
    protected override void OnStarted()
    {
        if (rewardItems is [var (item, count), ..])
        {
            Flourish.ToPurse(scenery, item, count);
        }
    }
}
