namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The presentation of a draw, at its most telling moments.</summary>
internal sealed class DrawPages : PageFamily
{
    /// <summary>The ranks of what a draw of eleven brings, from 0 for D.</summary>
    private static readonly int[] Ranks = [0, 1, 2, 0, 3, 1, 0, 4, 2, 1, 3];

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("draw-curtain") { Open = static () => MakeEffect().ShowHeroes(Heroes(Ranks)), Seconds = 1.6f },
        new GamePage("draw-cards") { Open = static () => MakeEffect().ShowHeroes(Heroes(Ranks)), Seconds = 2.7f },
        new GamePage("draw-heroes") { Open = static () => Repeatable().ShowHeroes(Heroes(Ranks)), Seconds = 6 },
        new GamePage("draw-hero") { Open = static () => MakeEffect().ShowHeroes(Heroes(RankLook.A)), Seconds = 4 },
        new GamePage("draw-equipment") { Open = static () => Repeatable().ShowEquipment(Ranks.Select(Piece)), Seconds = 6 },

        // The draw of a lucky letter brings a single item.
        new GamePage("draw-letter") { Open = static () => MakeEffect().ShowItem((int)Tov_Property.RandomPrimiumMaterialBox, 1), Seconds = 4 },
        new GamePage("draw-icons") { Open = ShowHeroIcons, Seconds = 6 },
        new GamePage("draw-icon") { Open = ShowMaterialIcon, Seconds = 4 },
        new GamePage("draw-shadow") { Open = static () => Enter(RankLook.S), Seconds = 1.2f },
        new GamePage("draw-entrance") { Open = static () => Enter(RankLook.S), Seconds = 4 },
        new GamePage("draw-entrance-top") { Open = static () => Enter(RankLook.SPlus), Seconds = 4 },
    ];

    private static Tov_GotchaEffect MakeEffect() => Tov_GotchaEffect.Make(Tov_MainUI.Instance.sidePanels);

    /// <summary>A presentation with the button that draws again.</summary>
    private static Tov_GotchaEffect Repeatable()
    {
        Tov_GotchaEffect effect = MakeEffect();
        effect.removeReGotcha = false;
        effect.cost = 1500;

        // Three draws have gone by since the last one with better chances, and the next one won't have them yet. The page tells how many are left until then.
        effect.gatcha_cnt = 3;
        effect.gatcha_double = 0;
        return effect;
    }

    private static void ShowHeroIcons() =>
        MakeEffect().ShowIcons(Tov_GotchaEffect.Heroes, [.. Heroes(Ranks).Select(static hero => (hero.heroId, hero.heroName, 1))]);

    private static void ShowMaterialIcon()
    {
        const int Material = (int)Tov_Property.Equip_Material_2, Count = 8;
        MakeEffect().ShowIcons(Tov_GotchaEffect.Equipment, [(Material, Tov_Data.Instance.GetItemParam(Material)!.name, Count)]);
    }

    /// <summary>Lets a hero of a high rank enter.</summary>
    private static void Enter(int rank)
    {
        Tov_InvenHeroData hero = Heroes(rank).Single();
        Tov_GotchaSpecial.Make(Tov_MainUI.Instance.sidePanels).SetHero(hero.heroId, hero.element);
    }

    private static IEnumerable<Tov_InvenHeroData> Heroes(params int[] ranks) => ranks.Select(static (rank, i) => Tov_InvenHeroData.From(
        new UserGeneralData { general_key = Pick(Tov_UserInfo.Instance.heroCollection, rank, i), user_general_rare = rank })!);

    private static Tov_InvenEquipData Piece(int rank, int i)
    {
        var piece = new Tov_InvenEquipData { equipId = Pick(Tov_UserInfo.Instance.equipCollection, rank, i) };
        piece.SetData();
        return piece;
    }

    /// <summary>The id of something of a rank, another one for each i.</summary>
    private static int Pick(Tov_CollectionBookManager book, int rank, int i)
    {
        List<Tov_BookInfo> entries = book.collections.FindAll(entry => entry.worth == rank);
        return entries[i % entries.Count].bookId;
    }
}
