using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Guilds.GuildRun;

namespace Tests.Guilds;

/// <summary>
/// The invitation popup and the members' shop. No screen opens them at present, but they are complete and send requests, so the test opens them itself.
/// </summary>
public sealed class DormantGuildTests
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task An_invited_player_stays_marked_when_the_popup_opens_again()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild());
        int guest = game.AddAccount("Zephyrin");
        void Invite(string then)
        {
            Popups.Open<Tov_Popup_GuildInvite>();
            game.Play($"""
                sleep 1
                tap playerName
                type Zephyrin
                tap findPlayer
                wait players/invite
                gone busy
                tap players/invite
                {then}
                key back
                sleep 0.5
                key back
                gone findPlayer
                """);
        }

        Invite("wait \"on its way to Zephyrin\"");
        Invite("wait \"You've already invited this player.\"");
        game.Change(call => Assert.Equal(GuildHall.OwnGuild(call)!.key, call.Of<Membership>(guest).invitedBy));
    }

    [Fact]
    public async Task The_members_shop_takes_gold_mails_the_goods_and_gives_the_guild_coins()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());

        // The shop is only a part of a screen, and needs a canvas on which it lies.
        Node table = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "guild-table")!;
        Tov_GuildMemberShop shop = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "guild-member-shop", table)!.Get<Tov_GuildMemberShop>()!;
        int gold = Player.gold, points = Player.guildManager.guildInfo.guildPoint;

        // The shop tells its screen how many coins the guild has now.
        int told = 0;
        shop.actionSetRedGem = coins => told = coins;
        GuildShopData.Param goods = Tov_GuildMemberShop.Row(Tov_GuildMemberShop.ExperienceRow);

        // The first goods are sold out after two purchases, so the only button is that of the second, which also bring experience.
        shop.SetShopItem([2, 0]);

        game.Play($"""
            sleep 0.5
            tap buy
            tap ok
            wait "It's yours!"
            tap ok
            expect gain +{goods.guildCoin}
            """);
        Assert.Equal((gold - goods.gold, points + goods.guildCoin), (Player.gold, told));
        Assert.Equal([2, 1], shop.buyCount);
        game.Change(static call => Assert.Single(call.Get<Mailbox>().letters, static letter => letter.title == "letter_purchase"));
        game.AssertMatchesServer();
    }
}
