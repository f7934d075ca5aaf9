/*
 * Lists gallery pages that show the mailbox in different states. A page's Prepare puts letters
 * into the account through a server Call, and its Steps then open the mailbox as a player would.
 * The helpers below supply the preparations: a single letter, a long list or a mixture. Pages
 * without a Prepare use the letters that the account has anyway.
 */
using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The mailbox, and what its letters open. In the steps, "gone busy" waits until the server has answered.</summary>
internal sealed class MailPages : PageFamily
{
    /// <summary>
    /// Ends with a line break, so that a page can append its own steps directly, such as "tap
    /// take".
    /// </summary>
    private const string Rewards = "tap mailbox\ngone busy\ntap goodsTab\n";

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("mail-notices") { Prepare = static call => call.GiveLetter(Tov_Property.Gem, 100, MailKind.Notice), Steps = "tap mailbox" },
        new GamePage("mail-welcome") { Steps = "tap mailbox\ngone busy\ntap read" },
        new GamePage("mail-rewards") { Prepare = SendLetters, Steps = Rewards },
        new GamePage("mail-full") { Prepare = SendMany, Steps = Rewards },
        new GamePage("mail-empty") { Steps = "tap mailbox\ngone busy\ntap otherTab" },
        new GamePage("mail-hearts") { Steps = "tap mailbox\ngone busy\ntap heartInfo" },
        new GamePage("mail-pouch") { Prepare = Only(Tov_Property.RandomMaterialBox), Steps = Rewards + "tap take\nwait found", Seconds = 2.5f },
        new GamePage("mail-box") { Prepare = Only(Tov_Property.HeroWater_BA, 5), Steps = Rewards + "tap take\nwait closeDraw 15", Seconds = 2.5f },
    ];

    private static Action<Call> Only(Tov_Property gift, int count = 1) => call =>
    {
        // Without this, "tap take" might open another letter than the given one.
        call.Get<Mailbox>().letters.Clear();
        call.GiveLetter(gift, count);
    };

    private static void SendMany(Call call)
    {
        // These come on top of the letters already there, since nothing is cleared first.
        for (int i = 0; i < Tov_PostMail.MostListed; i++)
        {
            call.GiveLetter(Tov_Property.GoldCoin, 300);
        }
    }

    private static void SendLetters(Call call)
    {
        call.GiveLetter(Tov_Property.GoldCoin, 12_500);
        call.GiveLetter(Tov_Property.HeroFire_BS, 1);
        call.Get<Mailbox>().SendBought(Tov_Property.Gem, 650, call);
        call.GiveLetter(Tov_Property.Ticket, 10);
        call.GiveLetter(Tov_Property.RandomPrimiumMaterialBox, 2);
        call.GiveLetter(Tov_Property.Upgrade_1, 300);
    }
}
