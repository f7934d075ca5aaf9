using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A chapter whose expedition is at home: who may go, who is chosen, and the lengths to choose from.</summary>
public sealed class Tov_Expl_ReadyPanel : Component
{
    public Picture land;
    public Text expName, condition, lockText;
    public Node lockObject;

    /// <summary>The parent of the heroes' places and of the squad's button. A locked chapter hides it.</summary>
    public Node squad;

    /// <summary>The squad's button, which is pale while nobody can go.</summary>
    public ButtonLook choose;

    public Tov_HeroIcon_F[] iconObject = [];
    public ExpeditionOffer[] offers = [];

    /// <summary>The chapter's expeditions, from the shortest to the longest. They all have the same conditions.</summary>
    [State]
    public ExploreData.Param[] dataParam = [];

    public int chapternumber => dataParam[0].chapter;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Whether there is somebody to choose, or somebody to take out again.</summary>
    private bool MayChoose =>
        Player.exploreManager.GetInfo(chapternumber)?.Heroes.Any(static hero => hero != null) == true || ExpeditionChoice.HasAnybody(dataParam[0]);

    private bool IsLocked => Player.scenarioManager.scenarioInfos.openStage < ExpeditionRules.OpeningStage(chapternumber);

    public void SetInfo(ExploreData.Param[] rows)
    {
        dataParam = rows;
        land.Sprite = ExpeditionLook.Land(chapternumber);
        expName.Value = ExpeditionLook.Name(chapternumber);
        condition.Value = ExpeditionLook.Conditions(rows[0]);
        lockText.Value = Tov_Language.STR("value_map_lock", Format.Number(ExpeditionRules.OpeningStage(chapternumber)));
        lockObject.SetActive(IsLocked);
        squad.SetActive(!IsLocked);

        var nobody = new Tov_InvenHeroData?[iconObject.Length];
        Tov_InvenHeroData?[] heroes = Player.exploreManager.GetInfo(chapternumber)?.Heroes ?? nobody;
        HeroIcons.Show(iconObject, heroes);
        choose.Show(MayChoose);
        bool isFull = !heroes.Contains(null);
        foreach ((ExpeditionOffer offer, ExploreData.Param row) in offers.Zip(rows))
        {
            offer.Show(row, mayLeave: isFull && !IsLocked, IsLocked);
        }
    }

    /// <summary>Answers a press on a locked chapter.</summary>
    public void TellWhatOpens() => Tov_WorldMenuUI.TellClosed(ExpeditionRules.OpeningStage(chapternumber));

    /// <summary>Lets the player choose the heroes, unless nobody can go or there are already as many expeditions as there can be.</summary>
    public void OnHeroSet()
    {
        if (Player.exploreManager.exploreCount >= Tov_ExploreManager.maxCount)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.HasThreeExpeditions));
            return;
        }

        if (!MayChoose)
        {
            Popups.Refuse($"{Tov_Language.STR("value_explore_nobody")}\n{ExpeditionChoice.Reserves(dataParam[0])}");
            return;
        }

        Popups.Open<Tov_Popup_ExplorationHeroSet>(popup =>
        {
            popup.dataParam = dataParam;
            popup.actionOk = CloseHeroSet;
        });
    }

    /// <summary>Shows the heroes who have been chosen, once the popup has saved them.</summary>
    public void CloseHeroSet() => SetInfo(dataParam);
}
