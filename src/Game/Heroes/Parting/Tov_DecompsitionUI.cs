using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The tab on which heroes retire, for elixir and stones. The player picks some (<see cref="SelectHero"/>) and touches the button
/// (<see cref="OnDecomposit"/>). Once the player has agreed, the server is asked (<see cref="Decompositing"/>), and the result shows
/// (<see cref="DecompResult"/>). Names say "decomposition" for retiring.
/// </summary>
public sealed class Tov_DecompsitionUI : Component
{
    public CellList inventory;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    /// <summary>The number of picks.</summary>
    public Text decompCount;

    /// <summary>The places of the heroes who were picked last.</summary>
    public Node[] heroPos = [];

    /// <summary>The number of picks of each rank, from D to S.</summary>
    public Text[] worthCount = [];

    /// <summary>The buttons of the ranks.</summary>
    public Picture[] worthBtnImage = [];

    /// <summary>The looks of a rank's button with and without picks.</summary>
    public Sprite spSelect, spUnSelect;

    /// <summary>What the picked heroes would leave behind.</summary>
    public PartingGifts rewardCount;

    public ButtonLook btnDecomp;

    /// <summary>
    /// The listed heroes, and the picks in their order. Once the player has closed a result, the menu loads the inventory anew, and these are older records of
    /// the same heroes. So compare keys.
    /// </summary>
    [State]
    public List<Tov_InvenHeroData> decompHeros = [], decompSelect = [];

    /// <summary>What the menu around this tab does when the player has closed the result.</summary>
    [State]
    public Action? actionDecompResult;

    /// <summary>The ids of the heroes whose figures stand on <see cref="heroPos"/>.</summary>
    private int[] standing = [];

    public int selectCount => decompSelect.Count;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Lists the heroes who may retire, the weakest first, without any picks.</summary>
    public void SetUI()
    {
        Reset();
        decompHeros.AddRange(Player.heroInven.WeakestFirst().Where(HeroParting.MayLeave));

        // A larger window needs more empty cells to fill the list.
        inventory.ViewChanged = ShowHeroes;
        ShowHeroes();
        inventory.ScrollTo(0);
        ShowPicks();
    }

    /// <summary>Empties the tab.</summary>
    public void Reset()
    {
        decompHeros.Clear();
        decompSelect.Clear();
        inventory.Clear();
    }

    /// <summary>Picks a hero, or takes it back.</summary>
    public void SelectHero(Tov_InvenHeroData? hero)
    {
        if (hero == null)
        {
            return;
        }

        if (!decompSelect.Remove(hero))
        {
            decompSelect.Add(hero);
            HeroParting.TellFriends(hero, decompSelect);
        }

        Tov_SoundManager.Play(SoundId.Slot);
        inventory.Refresh();
        ShowPicks();
    }

    /// <summary>Takes back all picks of a rank, or picks all its heroes if there are none.</summary>
    public void OnSelectWorth(int worth)
    {
        Tov_InvenHeroData[] heroes = [.. decompHeros.Where(hero => hero.worth == worth)];
        if (heroes.Length == 0)
        {
            Popups.Refuse(Tov_Language.STR("value_retire_rank_empty"));
            return;
        }

        if (decompSelect.RemoveAll(heroes.Contains) == 0)
        {
            decompSelect.AddRange(heroes);
        }

        inventory.Refresh();
        ShowPicks();
    }

    /// <summary>Asks the player whether the picked heroes should retire.</summary>
    public void OnDecomposit()
    {
        if (selectCount == 0)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.ChooseMoreHeroes));
            return;
        }

        Popups.Open<Tov_Popup_Decomposition>(popup =>
        {
            popup.heroes = decompSelect;
            popup.actionOk = Decompositing;
        });
    }

    /// <summary>Lets the picked heroes retire, after the player has agreed.</summary>
    public void Decompositing()
    {
        int[] keys = [.. decompSelect.Select(static hero => hero.invenKey)];
        int[] bestFirst = [.. decompSelect.OrderByDescending(static hero => hero.worth).Select(static hero => hero.heroId)];
        Dictionary<int, Action> known = new(Tov_GameManager.TellsNotStored) { [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer };
        Tov_SoundManager.Play(SoundId.Done);
        this.Ask(
            new Tov_NetDecomposition { data = new() { general_key_list = keys } },
            apply: answer => Retire(keys, answer),
            show: answer => DecompResult(bestFirst, answer),
            known: known,
            failed: known.IfNotListed(static () => Popups.Toast(Tov_Language.STR(MessageKey.RetiringFailed))),
            quiet: true);
    }

    /// <summary>Runs when the player has closed the result.</summary>
    public void CloseDecompResult() => actionDecompResult?.Invoke();

    /// <summary>Takes the retired heroes from the player, and gives what they have left behind.</summary>
    private static void Retire(int[] keys, Tov_NetDecomposition.ResultInfo answer)
    {
        Array.ForEach(answer.item, static gift => Player.Add((Tov_Property)gift.item_key, gift.item_count));
        HeroParting.Dismiss(keys, answer.unmount_equip_list);
        Player.missionManager.Count(MissionEvent.HeroRetired, keys.Length);
    }

    /// <summary>Shows what the heroes have left behind, and lists those who are still there.</summary>
    private void DecompResult(int[] heroes, Tov_NetDecomposition.ResultInfo answer)
    {
        SetUI();
        Popups.Open<Tov_Popup_DecompResult>(popup =>
        {
            popup.rewardItems = [.. answer.item.Select(static gift => ((Tov_Property)gift.item_key, gift.item_count))];
            popup.heroes = heroes;
            popup.closed = CloseDecompResult;
        });
    }

    private void ShowHeroes() => inventory.Show<Tov_HeroInvenItem, Tov_InvenHeroData?>(
        decompHeros.PadUnlessEmpty(Math.Max(initCount, inventory.CountInView)),
        (cell, hero) => cell.Show(hero, picked: hero != null && decompSelect.Contains(hero)),
        SelectHero);

    /// <summary>Shows who has been picked, and what they would leave behind.</summary>
    private void ShowPicks()
    {
        foreach ((int worth, Text count) in worthCount.Index())
        {
            int picks = decompSelect.Count(hero => hero.worth == worth);
            count.Value = Format.Number(picks);
            worthBtnImage[worth].Sprite = picks > 0 ? spSelect : spUnSelect;
        }

        ShowLeaving([.. decompSelect.TakeLast(heroPos.Length).Select(static hero => hero.heroId)]);
        decompCount.Value = Format.Number(selectCount);
        rewardCount.Show([.. decompSelect.SelectMany(static hero => HeroParting.Gifts(hero.worth, hero.grade, hero.Stone))]);
        btnDecomp.Show(ready: selectCount > 0);
    }

    /// <summary>Lets the figures of these heroes stand on the page, unless they stand there already.</summary>
    private void ShowLeaving(int[] heroes)
    {
        if (heroes.SequenceEqual(standing))
        {
            return;
        }

        foreach (Node figure in heroPos.SelectMany(static place => place.Children).ToArray())
        {
            figure.Destroy();
        }

        standing = heroes;
        HeroPortrait.Stand(heroes, heroPos, "idle");
    }
}
