using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The hero menu, a hero's page, and the popups of both.</summary>
internal sealed class HeroPages : PageFamily
{
    private const int Cinder = 1001, Brasswell = 2017, Rill = 3001, Morrow = 4001;

    private const string PickFive = "tap combineTab\ntap picks/unpicked\ntap picks/unpicked\ntap picks/unpicked\ntap picks/unpicked\ntap picks/unpicked";
    private const string PickCopy = "tap fire\ntap hero1001\ntap overpowerTab\ntap copies/hero1001";

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("heroes-list", "tap markCopies", days: 30),
        Page("heroes-list-new", ""),
        Page("heroes-list-modes", "tap markModes\ntap squad0", days: 30, prepare: FillSquads),
        Page("heroes-page", "tap light\ntap hero2017", prepare: Veteran(40)),
        Page("heroes-page-skills", "tap hero2017\ntap skillsTab", prepare: Veteran(170)),
        Page("heroes-page-friends", "tap hero3001\ntap friendsTab", days: 3, prepare: Spares(Rill, count: 1)),
        Page("heroes-page-level", "tap hero1001\ntap max\ntap levelUp\nwait levelEffect", seconds: 0.6f),
        Page("heroes-page-promotion", "tap hero2017", prepare: Veteran(30)),
        Page("heroes-page-star", "tap hero2017\ntap promote\ntap ok\nwait starEffect", prepare: Veteran(30), seconds: 0.5f),
        Page("heroes-page-maximum", "tap hero2017\ntap overpowerTab", prepare: Veteran(200)),
        Page("heroes-page-cap", "tap hero2017", prepare: Veteran(150)),
        Page("heroes-page-overpower", PickCopy, prepare: Spares(Cinder, 2)),
        Page("heroes-page-seal", PickCopy + "\ntap overpower\nwait stepEffect", prepare: Spares(Cinder, 2), seconds: 0.45f),
        Page("heroes-page-dusk", "tap dark\ntap hero4001\ntap overpowerTab", prepare: TurnBrasswellIntoMorrow),
        Page("heroes-combine-empty", "tap combineTab", days: 7),
        Page("heroes-retire", "tap retireTab\ntap rankC", days: 30),
        Page("heroes-combine", PickFive, prepare: Spares(Rill, 8)),
        Page("heroes-combine-entrance", PickFive + "\ntap combine\ntap ok\nwait GachaSpecial", prepare: FiveOfRankS, seconds: 3),
        Page("popup-InventroyUp", "tap moreSlots"),
        Page("popup-GradeUpConfirm", "tap hero2017\ntap promote", prepare: Veteran(30)),
        Page("popup-GradeUp", "tap hero2017\ntap promote\ntap ok\nwait prize", prepare: Veteran(30)),
        Page("popup-OverPowerUp", PickCopy + "\ntap overpower\nwait prize", prepare: Spares(Cinder, 2)),
        Page("popup-HeroComposition", PickFive + "\ntap combine", prepare: Spares(Rill, 5)),
        Page("popup-HeroCompResult", PickFive + "\ntap combine\ntap ok\nwait prize", prepare: Spares(Rill, 5)),
        Page("popup-Decomposition", "tap retireTab\ntap rankC\ntap retireButton", prepare: Spares(Rill, 2)),
        Page("popup-DecompResult", "tap retireTab\ntap rankC\ntap retireButton\ntap ok\nwait Popup_DecompResult", prepare: Spares(Rill, 2)),
    ];

    private static GamePage Page(string name, string steps, int days = 0, Action<Call>? prepare = null, float seconds = 2) =>
        new(name) { Menu = Tov_MenuType.Hero, Steps = steps, Days = days, Prepare = prepare, Seconds = seconds };

    /// <summary>Gives the account more copies of a hero, and stones.</summary>
    private static Action<Call> Spares(int hero, int count) => call =>
    {
        // This puts the present heroes into the first squad, so that the further copies stay free.
        call.Get<SquadBook>();
        call.Give(Tov_Property.Promotion_1, 40);
        for (int i = 0; i < count; i++)
        {
            call.GiveHero(hero);
        }
    };

    /// <summary>Gives five other modes a squad too, so that some heroes serve in several.</summary>
    private static void FillSquads(Call call)
    {
        SquadBook squads = call.Get<SquadBook>();
        IEnumerable<HeroCopy> bestCopies = call.Get<HeroBook>().list.OrderByDescending(static copy => copy.level).DistinctBy(static copy => copy.hero);
        int[] best = [.. bestCopies.Select(static copy => copy.key)];
        int[] modes = [SquadNumber.Arena, SquadNumber.WeekDungeon, SquadNumber.Tower, SquadNumber.GuildRaid, SquadNumber.GuildWar];
        foreach ((int i, int mode) in modes.Index())
        {
            squads.Set(mode, best[i..(i + SquadRules.Size)], call);
        }

        call.SendExpeditions();
    }

    private static void FiveOfRankS(Call call)
    {
        // Rank S is the last whose heroes can be combined.
        int hero = call.Data.GetCollectionBookData(CollectionBookData.Heroes).First(static row => row.worth == HeroParting.LastRankToLeave).id;
        Spares(hero, 5)(call);
    }

    /// <summary>Puts a hero of the dark in the place of the Brasswell whom every account has.</summary>
    private static void TurnBrasswellIntoMorrow(Call call) => call.Get<HeroBook>().list.Find(static copy => copy.hero == Brasswell)!.hero = Morrow;

    /// <summary>
    /// Gives the account a single Brasswell, who is at that level and wears three pieces. At level 30 the next step is a promotion, which the account can pay. At
    /// 150 it is overpower, for which the account has no copy of the hero. 200 is the last level.
    /// </summary>
    private static Action<Call> Veteran(int level) => call =>
    {
        // With two of them on the list, the page's steps might open the other one.
        TurnBrasswellIntoMorrow(call);
        HeroCopy hero = call.GiveHero(Brasswell, level);

        // Enough for the promotion at level 30 and for levels after it.
        call.Give(Tov_Property.GoldCoin, 20_000);
        call.Give(Tov_Property.Upgrade_1, 2_000);
        call.Give(Tov_Property.Promotion_2, 50);
        for (int kind = 1; kind <= 3; kind++)
        {
            call.GiveEquipment(grade: kind, type: kind, hero).reinforce = kind;
        }
    };
}
