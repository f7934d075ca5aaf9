using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>A habit that begins in the guild hub.</summary>
internal abstract class GuildHabit(Visit visit) : Habit(visit)
{
    public override int OpensAfter => UnlockStage.Guild;

    /// <summary>Goes to the hub. The first time, it joins the first guild that takes anybody.</summary>
    protected Tov_GuildWorld ToHub()
    {
        Tov_GuildWorld hub = Ways.FromWorld<Tov_GuildWorld>("guild");
        if (Player.guildManager.isGuild)
        {
            return hub;
        }

        Ways.Open<Tov_GuildJoinPage>("hallDoor");
        Ways.Open<Tov_Popup_GuildInfo>("openGuild");
        Hands.Confirm<Tov_Popup_GuildInfo>();
        Hands.Await("the guild's welcome", static () => Player.guildManager.isGuild);
        return Ways.FromWorld<Tov_GuildWorld>("guild");
    }
}
