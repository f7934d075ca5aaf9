using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The tab that turns five heroes of one rank into a new one of that rank or the next. Each time the rank's gauge rises, and once it is full the next rank
/// is sure. Five heroes of rank S only bring another one of it. How the player picks the five stands in <see cref="CombineTab{TEntry, TCell}"/>.
/// </summary>
public sealed class Tov_CompositionUI : CombineTab<Tov_InvenHeroData, Tov_HeroInvenItem>
{
    /// <summary>Runs when the player has got the new hero.</summary>
    [State]
    public Action? actionCompositionResult;

    /// <summary>The entrance of a rare hero. It is made when it is first needed.</summary>
    [State]
    public Tov_GotchaSpecial? specialPopup;

    private Tov_Popup_HeroComposition? compositionPopup;

    protected override string TooFew => Tov_Language.STR(MessageKey.ChooseMoreHeroes);

    protected override List<CombineChance.Param> Outcomes => Tov_Data.Instance.GetCombineChances(CombineChance.Heroes);

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetUI() => Open();

    /// <summary>Combines the five picks, after the player has agreed.</summary>
    public void DoComposition()
    {
        int[] keys = [.. compSelect.Select(static hero => hero.invenKey)];
        Tov_SoundManager.Play(SoundId.Done);
        this.Ask(
            new Tov_NetHeroComposition { data = new() { rare = selectWorth, general_list = keys } },
            apply: answer => Apply(keys, answer),
            show: ResultComposition);
    }

    public void CloseSpecial() => specialPopup?.Close();

    /// <summary>Ends a hero's entrance if the back key is pressed during it.</summary>
    public override bool Back()
    {
        bool isOpen = specialPopup is { Node.IsActive: true };
        if (isOpen)
        {
            CloseSpecial();
        }

        return isOpen;
    }

    protected override IEnumerable<Tov_InvenHeroData> SpareEntries() => Player.heroInven.RarestFirst().Where(HeroParting.MayLeave);

    protected override int RankOf(Tov_InvenHeroData entry) => entry.worth;

    protected override void Fill(Tov_HeroInvenItem cell, Tov_InvenHeroData? entry, bool picked) => cell.Show(entry, picked);

    protected override (int Now, int Full) Gauge(int rank) =>
        (Player.heroComposeMileage[rank], Tov_Data.Instance.GetHeroCompostionData()[rank].maxmileage);

    protected override void Picked(Tov_InvenHeroData entry) => HeroParting.TellFriends(entry, compSelect);

    protected override void Confirm() =>
        compositionPopup = Popups.Open<Tov_Popup_HeroComposition>(popup =>
        {
            popup.selectHero = [.. compSelect];
            popup.isRiseSure = IsRiseSure;
            popup.actionOk = DoComposition;
        });

    private static void Apply(int[] keys, Tov_NetHeroComposition.ResultInfo answer)
    {
        Player.heroComposeMileage =
        [
            answer.general_compose_d_mileage,
            answer.general_compose_c_mileage,
            answer.general_compose_b_mileage,
            answer.general_compose_a_mileage,
        ];
        Player.heroInven.AddHeroes([answer.general_info!]);
        HeroParting.Dismiss(keys, answer.unmount_equip_list);
        Player.missionManager.Count(MissionEvent.HeroCombined);
    }

    /// <summary>Clears the tab and presents the new hero. A rare one gets an entrance of its own first.</summary>
    private void ResultComposition(Tov_NetHeroComposition.ResultInfo answer)
    {
        Tov_InvenHeroData hero = Player.heroInven.GetItem(answer.general_info!.user_general_idx)!;
        compositionPopup?.Close();
        SetMileage(selectWorth);
        SetInven();
        bool hasEntrance = answer.general_info.is_hot > 0;
        if (hasEntrance)
        {
            specialPopup ??= Tov_GotchaSpecial.Make(Node.Root);
            specialPopup.closed = () => ResultPoupup(hero);
            specialPopup.SetHero(hero.heroId, hero.element);
        }
        else
        {
            ResultPoupup(hero);
        }
    }

    /// <summary>Shows the hero that the five have become.</summary>
    private void ResultPoupup(Tov_InvenHeroData hero)
    {
        actionCompositionResult?.Invoke();
        Popups.Open<Tov_Popup_HeroCompResult>(popup => popup.heroData = hero);
    }
}
