using Stagecraft;

namespace Hollin.TovRPG;

// The red marks on the lobby's buttons. Each feature has its own rule for when its mark is lit.
public sealed partial class Tov_MainUI
{
    /// <summary>The red marks of the mailbox, the shop, missions, friends, heroes, the chat, equipment and the airship.</summary>
    public Node redMark_maile, redMark_shop, redMark_mission, redMark_friend, redMark_Hero, redMark_chat, redMark_Equip, redMark_ship;

    /// <summary>The red mark of the world, where expeditions come back.</summary>
    public Node redMark_world;

    public void SetRedMark_Mission(bool on) => redMark_mission.SetActive(on);

    public void SetRedMark_Friend(bool on) => redMark_friend.SetActive(on);

    /// <summary>Shows on the lobby's buttons how much is new in both inventories, together with the rewards that wait in the collections behind them.</summary>
    public void SetInventory()
    {
        RedMark.Show(redMark_Hero, HeroRedMarks.NewHeroes + HeroRedMarks.WaitingRewards);
        RedMark.Show(redMark_Equip, EquipmentRedMarks.NewPieces + EquipmentRedMarks.WaitingRewards);
    }

    /// <summary>
    /// Asks for what no other request of the lobby tells, and marks it on the buttons: rewards that wait in both collections, friends without today's heart,
    /// and expeditions that are back. It asks for one after the other, even if one fails. So what the player does meanwhile waits for one answer at most.
    /// </summary>
    public void CheckWaiting() => StartRoutine(AskWhatWaits());

    private IEnumerator<Wait> AskWhatWaits()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        yield return this.Ask(new Tov_NetHeroCollectionList(), apply: player.heroCollection.Merge, busy: false, quiet: true);
        yield return this.Ask(new Tov_NetEquipCollectionList(), apply: player.equipCollection.Merge, busy: false, quiet: true);
        SetInventory();
        yield return this.Ask(
            new Tov_NetFriendList(),
            show: answer => SetRedMark_Friend(Array.Exists(answer.UserFriend, static friend => friend.is_reward > 0)),
            busy: false,
            quiet: true);
        yield return this.Ask(new Tov_NetExploreInfo(), apply: player.exploreManager.Renew, busy: false, quiet: true);
    }

    /// <summary>Shows on both buttons for the mailbox, the lobby's and the shop's, how many letters have a gift.</summary>
    public void CheckNewMaile() => WaitingMail.Ask(this, count =>
    {
        RedMark.Show(redMark_maile, count);
        if (menus.GetValueOrDefault(Tov_MenuType.Shop) is Tov_ShopMenuUI shop)
        {
            RedMark.Show(shop.mailMark, count);
        }
    });

    /// <summary>Marks the airship while an element can be raised. The points may pay for one of them only, so the mark says 1.</summary>
    public void CheckFlyShipSkillPoint() => RedMark.Show(redMark_ship, AirshipRedMarks.CanRaiseAny ? 1 : 0);

    /// <summary>
    /// Marks the way to the expeditions while one of them is back: the lobby's button for the world, and the place on the world's map. It is called in each
    /// frame, since an expedition may come back while the player looks at them.
    /// </summary>
    private void MarkExpeditions()
    {
        bool isBack = Tov_UserInfo.Instance.exploreManager.IsAnyBack;
        redMark_world.SetActive(isBack);
        if (menus.GetValueOrDefault(Tov_MenuType.World) is Tov_WorldMenuUI world)
        {
            world.exploreMark.SetActive(isBack);
        }
    }

    private void HideRedMarks() =>
        RedMark.Hide(redMark_maile, redMark_shop, redMark_mission, redMark_friend, redMark_Hero, redMark_chat, redMark_Equip, redMark_ship, redMark_world);

    // These two count only what is new. Reserved: no screen calls them, since SetInventory also counts the rewards.

    public void CheckNewHero() => RedMark.Show(redMark_Hero, HeroRedMarks.NewHeroes);

    public void CheckNewEquip() => RedMark.Show(redMark_Equip, EquipmentRedMarks.NewPieces);
}
