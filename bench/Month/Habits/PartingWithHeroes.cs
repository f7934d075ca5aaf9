using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench.Month;

/// <summary>
/// Combines spare heroes five at a time. It retires those who bring much elixir back, and others if the guide asks for it or room is short.
/// </summary>
internal sealed class PartingWithHeroes(Visit visit) : Habit(visit)
{
    /// <summary>The number of free places for heroes that a draw of eleven and a box need.</summary>
    private const int Room = 12;

    /// <summary>From this grade on a hero who retires brings back hundreds of elixir.</summary>
    private const int GradeWithMuchElixir = 2;

    public override void Follow()
    {
        Tov_InvenHeroData[] spares = Company.Spares;
        Tov_MissionData guide = Player.missionManager.guideMissionData;
        int wantedByGuide = Wishes.Include(MissionEvent.HeroRetired) ? guide.maxCount - guide.curCount : 0;
        int tooMany = Player.heroInven.Count + Room - Player.heroInven.MaxCount;
        IEnumerable<Tov_InvenHeroData> needed = spares.Take(Math.Max(wantedByGuide, tooMany));
        IEnumerable<Tov_InvenHeroData> withMuchElixir = spares.Where(static hero => hero.grade >= GradeWithMuchElixir);
        Tov_InvenHeroData[] leaving = [.. needed.Union(withMuchElixir)];
        if (leaving.Length > 0)
        {
            Tov_DecompsitionUI tab = Open(Tov_HeroMenuUI.TapType.Decomposition).decompositonUI;
            Pick(tab.inventory, leaving);
            Hands.Tap("retireButton");
            Hands.Confirm<Tov_Popup_Decomposition>();
        }

        while (Company.Spares.GroupBy(static hero => hero.worth).FirstOrDefault(static rank => rank.Count() >= Composition.Ingredients) is { } equal)
        {
            Pick(Open(Tov_HeroMenuUI.TapType.Composition).compositionUI.inventory, [.. equal.Take(Composition.Ingredients)]);
            Hands.Tap("combine");
            Hands.Confirm<Tov_Popup_HeroComposition>();
            Ways.ToLobby();
        }
    }

    private Tov_HeroMenuUI Open(Tov_HeroMenuUI.TapType tab)
    {
        Tov_HeroMenuUI menu = Ways.FromLobby<Tov_HeroMenuUI>("heroes");
        Ways.Select(menu.tabs, (int)tab);
        return menu;
    }

    private void Pick(CellList list, Tov_InvenHeroData[] heroes) =>
        Array.ForEach(heroes, hero => Hands.TapCell<Tov_HeroInvenItem>(list, cell => cell.heroData?.invenKey == hero.invenKey));
}
