using Stagecraft;

namespace Hollin.TovRPG;

// Raising an element, and resetting all four. In spite of its name, skillPoint holds the elements' levels. The points that buy them are a property of
// the player like gold.
public sealed partial class Tov_Popup_FlyShipInfo
{
    /// <summary>
    /// How fast the game's time runs while several levels are granted. Between two requests lies a pause of game time, and nobody wants to watch it. All else
    /// that moves on the screen hurries along.
    /// </summary>
    private const float Haste = 20;

    public AirshipLantern[] lanterns = [];
    public Text statPointText;

    /// <summary>The question by how many levels an element is to be raised.</summary>
    private Tov_Popup_SkyShipLvUp? skyShipLvUpPopup;

    /// <summary>The notice that follows it and tells which levels were gained.</summary>
    private Tov_Popup_SkyShipLvUp2? skyShipLvUpPopup2;

    private Tov_Popup_FlyShipPointReset? pointResetPopup;

    /// <summary>The element that is being raised.</summary>
    private int element;

    /// <summary>The levels that the player has chosen for the element. The server grants them one by one.</summary>
    private List<FlyShipSkillData.Param> wanted = [];

    /// <summary>Whether the server has been asked for a level and hasn't answered yet. Until then the player can't begin anything else.</summary>
    private bool isRaising;

    /// <summary>Shows the lanterns and the points, and marks the tab while an element can be raised.</summary>
    public void SetSkillPoint()
    {
        statPointText.Value = Format.Number(Player.Amount(AirshipRules.Points));
        foreach ((int i, AirshipLantern lantern) in lanterns.Index())
        {
            lantern.Show(i);
        }

        tabs.SetMark((int)Tov_FlyShipType.FlyShip, AirshipRedMarks.CanRaiseAny);
    }

    /// <summary>Asks by how many levels an element is to be raised, if it can be.</summary>
    public void SelectElementUp(int element)
    {
        if (isRaising)
        {
            return;
        }

        int level = Player.skillPoint[element];
        if (level >= AirshipRules.TopLevel)
        {
            Popups.Toast(Tov_Language.STR("NET_ALREADY_MAX_LV"));
        }
        else if (!AirshipRedMarks.CanRaise(element))
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughAirshipPoints));
        }
        else
        {
            this.element = element;
            skyShipLvUpPopup = Popups.Open<Tov_Popup_SkyShipLvUp>(popup =>
            {
                popup.element = element;
                popup.steps = AirshipRules.Affordable(element);
                popup.actionOk = OKElementupPopup;
            });
        }
    }

    /// <summary>Raises the element by the levels that the player has chosen.</summary>
    public void OKElementupPopup()
    {
        wanted = skyShipLvUpPopup!.Chosen;
        isRaising = true;
        Raise(granted: 0);
    }

    public void CancelElementupPopup() => skyShipLvUpPopup?.Close();

    /// <summary>Closes the notice about the levels that were gained. Reserved: nothing calls it.</summary>
    public void CancelElementupPopup2() => skyShipLvUpPopup2?.Close();

    /// <summary>Asks whether all elements are to be reset, if the player can pay for it and would get points back.</summary>
    public void OnSkillReset()
    {
        if (isRaising)
        {
            return;
        }

        int price = PriceOfReset(Player.skillResetCount);
        int refund = AirshipRules.PointsSpent(Tov_Data.Instance, Player.skillPoint);
        if (Player.cash < price)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughGems));
        }
        else if (refund == 0)
        {
            Popups.Refuse(Tov_Language.STR("value_skill_stat_reset_empty"));
        }
        else
        {
            pointResetPopup = Popups.Open<Tov_Popup_FlyShipPointReset>(popup =>
            {
                popup.refund = refund;
                popup.price = price;
                popup.nextPrice = PriceOfReset(Player.skillResetCount + 1);
                popup.actionOk = RequestPointReset;
            });
        }
    }

    public void RequestPointReset() => this.Ask(
        new Tov_NetFlyShipSkillReset(),
        apply: TakeReset,
        show: _ => ResultPointReset(),
        failed: _ => pointResetPopup?.Close());

    /// <summary>Asks for the next of the levels that the player has chosen. The server raises an element by one level at a time.</summary>
    /// <param name="granted">How many levels the server has granted already. From the first one on the player can press Cancel.</param>
    private void Raise(int granted)
    {
        Hurry(granted > 0);

        // This message leads to the title, so here nothing needs to be put back.
        Dictionary<int, Action> known = new() { [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer };
        this.Ask(
            new Tov_NetFlyShipSkillUp { data = new() { type = element } },
            apply: TakeLevels,
            show: _ => RaiseFurther(granted + 1),
            known: known,
            failed: code =>
            {
                Hurry(false);
                known.IfNotListed(() => StopRaising(granted))(code);
            },
            busy: granted == 0,
            quiet: true);
    }

    private void Hurry(bool on) => Stage.Clock.Scale = on ? Haste : 1;

    /// <summary>
    /// Asks for another level unless all are granted. The player can stop that by closing the question, and is told how far it went.
    /// </summary>
    private void RaiseFurther(int granted)
    {
        bool areAllGranted = granted == wanted.Count;
        if (!areAllGranted && skyShipLvUpPopup.Exists())
        {
            skyShipLvUpPopup.ShowProgress(wanted[granted..]);
            Raise(granted);
            return;
        }

        if (!areAllGranted)
        {
            int reachedLevel = wanted[granted - 1].level;
            int wantedLevel = wanted[^1].level;
            Popups.Toast(Tov_Language.STR("value_ship_stopped", Format.Level(reachedLevel), Format.Level(wantedLevel)));
        }

        ResultElementUp(granted);
    }

    /// <summary>Tells that the server has refused a level, and which ones it had granted before. If there are none, the question stays open.</summary>
    /// <param name="granted">The number of levels before the refused one.</param>
    private void StopRaising(int granted)
    {
        isRaising = false;
        Popups.Toast(Tov_Language.STR(MessageKey.RequestFailed));
        if (granted > 0)
        {
            ResultElementUp(granted);
        }
    }

    /// <param name="before">The number of resets that the player has made before.</param>
    private static int PriceOfReset(int before) => Tov_Data.Instance.GetFlyShipResetData(before)!.value;

    private static void TakeLevels(Tov_NetFlyShipSkillUp.ResultInfo answer)
    {
        Player.skillPoint[(int)Tov_Element.FIRE] = answer.fire;
        Player.skillPoint[(int)Tov_Element.LIGHT] = answer.light;
        Player.skillPoint[(int)Tov_Element.WATER] = answer.water;
        Player.skillPoint[(int)Tov_Element.DARK] = answer.dark;
        if (answer.user_item is { } points)
        {
            Player.SetAmount((Tov_Property)points.item_key, points.item_count);
        }

        Player.RefreshBattlePoints();
        Player.missionManager.Count(MissionEvent.AirshipRaised);
    }

    private static void TakeReset(Tov_NetFlyShipSkillReset.ResultInfo answer)
    {
        Array.Fill(Player.skillPoint, 1);
        Player.skillResetCount = answer.element_init_cnt;
        Player.SetAmount((Tov_Property)answer.refund_type, answer.total_cnt);
        Player.SetAmount(Tov_Property.Gem, answer.money_cnt);
        Player.RefreshBattlePoints();
    }

    /// <summary>Tells which levels were gained.</summary>
    /// <param name="granted">The number of them.</param>
    private void ResultElementUp(int granted)
    {
        Hurry(false);
        isRaising = false;
        List<FlyShipSkillData.Param> gained = wanted[..granted];
        CancelElementupPopup();
        SetSkillPoint();
        skyShipLvUpPopup2 = Popups.Open<Tov_Popup_SkyShipLvUp2>(popup =>
        {
            popup.element = element;
            popup.steps = gained;
        });
    }

    private void ResultPointReset()
    {
        Flourish.To(statPointText.Node, Node, AirshipRules.Points, pointResetPopup!.refund);
        pointResetPopup.Close();
        SetSkillPoint();
    }
}
