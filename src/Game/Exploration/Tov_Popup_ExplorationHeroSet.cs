using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets the player choose the three heroes of a chapter's expedition. OK saves them, even if a place is empty. Any other way out discards the
/// changes.
/// </summary>
public sealed class Tov_Popup_ExplorationHeroSet : Tov_Popup
{
    /// <summary>Stands for an empty place in the request.</summary>
    private const int Nobody = -1;

    /// <summary>The kind of expedition that the request names. There is only this one.</summary>
    private const int Mode = 1;

    public SquadEditor editor;
    public Picture land;

    /// <summary>The places of the squad's figures on the land.</summary>
    public Node[] heroPos = [];

    public Text stageText, timeText, condition;

    /// <summary>Says who could go if they weren't in a squad, since the list leaves those heroes out.</summary>
    public Text reserves;

    /// <summary>The button is pale while there is nothing to save.</summary>
    public ButtonLook saveLook;

    /// <summary>The button is pale while no place is empty, or nobody is left who could go.</summary>
    public ButtonLook fillLook;

    /// <summary>The chapter's expeditions. They all have the same conditions.</summary>
    [State]
    public ExploreData.Param[] dataParam = [];

    /// <summary>The squad as it was when the popup opened.</summary>
    private int[] before = [];

    /// <summary>The ids of the heroes whose figures stand on <see cref="heroPos"/>.</summary>
    private readonly int[] standing = new int[ExpeditionRules.TeamSize];

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private int Chapter => dataParam[0].chapter;

    public override void SetPopup()
    {
        land.Sprite = ExpeditionLook.Land(Chapter);
        stageText.Value = ExpeditionLook.Name(Chapter);
        timeText.Value = string.Join(" · ", dataParam.Select(ExpeditionLook.Duration));
        condition.Value = ExpeditionLook.Conditions(dataParam[0]);
        reserves.Value = ExpeditionChoice.Reserves(dataParam[0]);

        // The list marks heroes who belong to the expedition of another chapter than this one, and darkens all who can't go.
        editor.inventory.expChapter = Chapter;
        editor.inventory.isBarred = hero => ExpeditionChoice.Refusal(dataParam[0], hero) != null;
        editor.refusal = hero => ExpeditionChoice.Refusal(dataParam[0], hero);
        editor.changed = ShowSquad;
        editor.Open(PlayerSquad.Draft(Player.exploreManager.GetInfo(Chapter)?.slot ?? new int[ExpeditionRules.TeamSize]));
        before = editor.Squad.Keys;
        ShowSquad();
    }

    /// <summary>Tells the player, before the back key closes the popup, that changes are discarded.</summary>
    public override void Back() => editor.TellDropped(before);

    /// <summary>Fills the empty places with free heroes.</summary>
    public void FillPlaces()
    {
        (int Place, Tov_InvenHeroData Hero)[] joining = [.. Joining()];
        if (joining.Length == 0)
        {
            Popups.Refuse(Tov_Language.STR(editor.Squad.Heroes.Contains(null) ? "value_explore_nobody" : "value_squad_hint_save"));
            return;
        }

        foreach ((int place, Tov_InvenHeroData hero) in joining)
        {
            editor.Squad.Set(place, hero.invenKey);
        }

        editor.Show(editor.Squad);
        ShowSquad();
    }

    public void SaveSlot()
    {
        int[] keys = [.. editor.Squad.Keys.Select(static key => key > 0 ? key : Nobody)];
        this.Ask(
            new Tov_NetExploreSlotSet { data = new() { chapter_no = Chapter, mode = Mode, slot1 = keys[0], slot2 = keys[1], slot3 = keys[2] } },
            apply: TakeSquad,
            show: _ => SlotSaveEnd());
    }

    /// <summary>Closes the popup once the server has the squad, and says so if it is still too small to set out.</summary>
    public void SlotSaveEnd()
    {
        int missing = editor.Squad.Heroes.Count(static hero => hero == null);
        if (missing is > 0 and < ExpeditionRules.TeamSize)
        {
            Popups.Toast(Tov_Language.STR("value_explore_missing", Format.Number(missing)));
        }

        base.PressOk();
    }

    protected override void PressOk()
    {
        if (saveLook.IsReady)
        {
            SaveSlot();
            return;
        }

        // Nobody is chosen. That may be because all heroes serve in the squads of other modes.
        bool allServe = Player.heroInven.GetItems().All(static hero => hero.IsEquiped());
        Popups.Refuse(Tov_Language.STR(allServe ? "value_map_expolation_in_squad" : "value_menu_slot_empty"));
    }

    protected override void PressCancel()
    {
        editor.TellDropped(before);
        base.PressCancel();
    }

    /// <summary>The free heroes who would fill the empty places.</summary>
    private IEnumerable<(int Place, Tov_InvenHeroData Hero)> Joining()
    {
        Tov_InvenHeroData?[] heroes = editor.Squad.Heroes;
        IEnumerable<int> empty = heroes.Index().Where(static place => place.Item == null).Select(static place => place.Index);
        return empty.Zip(ExpeditionChoice.Free(dataParam[0]).Where(free => !heroes.Any(member => member?.heroId == free.heroId)));
    }

    /// <summary>Shows who stands ready, and whether there is anything to save. An empty squad can be saved in place of another one.</summary>
    private void ShowSquad()
    {
        saveLook.Show(ready: editor.Squad.Keys.Concat(before).Any(static key => key > 0));
        fillLook.Show(ready: Joining().Any());
        foreach ((int i, Tov_InvenHeroData? hero) in editor.Squad.Heroes.Index())
        {
            int id = hero?.heroId ?? 0;
            if (standing[i] != id)
            {
                standing[i] = id;
                HeroPortrait.Replace(id, heroPos[i], "idle");
            }
        }
    }

    private static void TakeSquad(Tov_NetExploreSlotSet.ResultInfo answer)
    {
        Player.exploreManager.Take(answer.explore_info!);

        // The answer has nothing about the heroes themselves, so they are loaded anew. That request puts them into the inventory by itself.
        Player.Ask(new Tov_NetHeroList(), apply: static _ => Player.RefreshBattlePoints(), quiet: true);
    }
}
