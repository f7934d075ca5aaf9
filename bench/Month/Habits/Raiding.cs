/*
 * Goes to the guild hub, matches the squad to the raid formation and starts a battle if
 * battleCount is above zero.
 */
using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Fights one raid a day, as soon as the squad is strong enough for it.</summary>
internal sealed class Raiding(Visit visit) : GuildHabit(visit)
{
    public override void Follow()
    {
        // Checking the power before ToHub spares a squad that is too weak the way through the
        // menus.
        if (SquadRules.Power(Company.Squad) < Tov_GuildRaidPage.EnterPowerScore)
        {
            return;
        }

        Tov_GuildWorld hub = ToHub();
        if (hub.IsRaidClosed)
        {
            return;
        }

        Tov_GuildRaidPage page = Ways.Open<Tov_GuildRaidPage>("raidDoor");
        if (!PlayerSquad.Raid.Matches(Company.Squad))
        {
            Ways.Arrange(Ways.Open<SquadEditor>("editSquad"), Company.Squad);
            Hands.TapUntil("squadDone", () => !page.formation.Node.ActiveSelf);
        }

        if (Player.raidManager.battleCount > 0)
        {
            Fight("startRaid");
        }
    }
}
