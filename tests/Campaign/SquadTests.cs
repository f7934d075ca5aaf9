using Hollin.TovRPG;
using Xunit;

namespace Tests.Campaign;

/// <summary>
/// The squads of a <see cref="CampaignSample"/>, whose heroes have the keys from 100 on. Heroes 100 to 104 fill the first squad, and heroes 105 and 109 stand
/// in the second one.
/// </summary>
public sealed class SquadTests : IDisposable
{
    private readonly CampaignRun run = new();

    public SquadTests()
    {
        run.Open();

        // The map shows the fifth chapter, which begins with stage 33.
        run.Tap(run.Page.stages[6].Node);
        run.Stage.RunSeconds(0.6f);
    }

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private Tov_Popup_ScenarioSlot Popup => run.Squad!;

    private SquadStrength Strength => Popup.editor.Strength!;

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_hero_goes_out_by_one_touch_and_in_by_two_and_power_and_bonus_follow()
    {
        // The squad has three heroes of one element, and so its bonus.
        int full = Strength.curBattlePoint;
        Assert.Equal(("Stage 39", true), (Popup.stageNum.Value, Strength.elementOn.ActiveSelf));

        Popup.SelectSlot(3);
        Assert.False(Strength.elementOn.ActiveSelf);
        Assert.InRange(Strength.curBattlePoint, 0, full - 1);

        // The first touch chooses the hero, and the second one puts it into the free place.
        Tov_InventorySlotInfo hero = Popup.editor.inventory.GetInvenItem(103)!;
        Popup.editor.inventory.SelectItem(hero);
        Assert.True(Popup.editor.heroSlot[3].select!.ActiveSelf);
        Popup.editor.inventory.SelectItem(hero);
        Assert.Equal((full, true, 103), (Strength.curBattlePoint, Strength.elementOn.ActiveSelf, Player.scenarioHeroSlot.SlotInfo(0, 3).invenKey));
        Assert.True(hero.isEquip && hero.heroIcon!.isUsed);
    }

    [Fact]
    public void A_full_squad_takes_no_other_hero()
    {
        Tov_InventorySlotInfo other = Popup.editor.inventory.GetInvenItem(110)!;
        Popup.editor.inventory.SelectItem(other);
        Popup.editor.inventory.SelectItem(other);
        Assert.False(other.isEquip);
    }

    [Fact]
    public void A_hero_keeps_his_mark_until_he_has_left_every_squad()
    {
        Tov_InvenHeroData hero = Player.heroInven.GetItem(103)!;
        PlayerSquad.Campaign(2).Set(0, hero.invenKey);
        Popup.SelectSlot(3);
        Assert.True(hero.isEquiped);
        PlayerSquad.Campaign(2).Set(0, 0);
        Assert.False(hero.isEquiped);
    }

    [Fact]
    public void A_filter_puts_nobody_into_the_squad()
    {
        Popup.SelectSlot(3);
        for (int element = 0; element < 4; element++)
        {
            // The second touch takes the filter away.
            Popup.editor.inventory.OnSortAttribute(element);
            Popup.editor.inventory.OnSortAttribute(element);
        }

        Assert.True(Popup.editor.heroSlot[3].isEmpty);
    }

    [Fact]
    public void A_copy_and_a_captive_are_refused()
    {
        // The first two are copies of the same hero.
        const int Hero = 119, Copy = 122, Captive = 112;
        Popup.OnSelectSquad(1);
        Place(Hero);
        Assert.True(Popup.editor.inventory.GetInvenItem(Copy)!.isDuplicate);
        Place(Copy);
        Player.heroInven.GetItem(Captive)!.isPrisoner = true;
        Place(Captive);
        Assert.Equal([105, 109, Hero, -1, -1], Popup.editor.heroSlot.Select(static slot => slot.isEmpty ? -1 : slot.invenId));

        // The player reads why, for each of the two.
        Assert.Equal(2, Tov_MessageManager.Instance.toastList.Count);

        void Place(int key)
        {
            Popup.editor.inventory.SelectItem(Popup.editor.inventory.GetInvenItem(key)!);
            Popup.SelectSlot(Array.FindIndex(Popup.editor.heroSlot, static slot => slot.isEmpty));
        }
    }

    [Fact]
    public void A_squad_is_saved_when_another_comes_into_view_and_the_one_in_view_fights()
    {
        // The first squad loses a hero. The second one isn't full either, so the game asks before it begins.
        Popup.SelectSlot(0);
        run.Tap("squad2");
        run.Tap("start");
        run.Tap("Popup_Message/ok");
        run.Until(() => run.Asked.Contains("user/stage/start"));
        Assert.Equal(["user/slot/setup", "user/slot/setup", "user/auth", "user/stage/start"], run.Asked);
        Assert.Contains("\"slot_1\":105", run.LastBody("user/slot/setup"));
        Assert.Contains("\"stage_tid\":39,\"slot\":2", run.LastBody("user/stage/start"));
    }

    [Fact]
    public void Quick_changes_of_two_squads_are_both_saved_without_leaving()
    {
        Popup.SelectSlot(0);
        Popup.OnSelectSquad(1);
        Popup.SelectSlot(0);
        run.Until(() => run.Asked.Count(static path => path == "user/slot/setup") == 2);
    }

    [Fact]
    public void Two_touches_start_once_and_a_refused_fight_can_be_started_again()
    {
        Errors.Expect($"Tov_NetStageStart Error {CampaignRun.Refused}");
        Popup.SelectSlot(0);
        run.Answer("user/stage/start", new { }, CampaignRun.Refused);
        run.Tap("start");
        run.Tap("Popup_Message/ok");

        // The busy sign keeps a second touch off. Even one that gets through does nothing.
        Popup.btnOk!.Press();
        run.Until(() => !run.UI.gameStart);
        Assert.Single(run.Asked, static path => path == "user/stage/start");

        // The player reads why the fight was refused, and goes back to the squad.
        Assert.NotNull(run.Squad);
        run.Stage.Input.PressBack();
        run.Stage.RunSeconds(0.3f);
        run.Tap("start");
        run.Tap("Popup_Message/ok");
        Assert.True(run.UI.gameStart);
    }

    [Fact]
    public void Closing_by_the_back_key_saves_too()
    {
        Popup.SelectSlot(4);
        run.Stage.Input.PressBack();
        run.Until(() => run.Asked.Any());
        Assert.Null(run.Squad);
        Assert.Contains("\"slot_5\":0", run.LastBody("user/slot/setup"));
        run.Until(() => !run.UI.indicatorShow);
    }
}
