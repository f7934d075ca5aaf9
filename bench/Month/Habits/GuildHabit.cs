using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>A habit that begins on the guild's island.</summary>
internal abstract class GuildHabit(Visit visit) : Habit(visit)
{
    public override int OpensAfter => UnlockStage.Guild;

    /// <summary>Goes to the island. The first time, it joins the first guild that takes anybody.</summary>
    protected Tov_GuildWorld ToIsland()
    {
        Tov_GuildWorld island = Ways.FromWorld<Tov_GuildWorld>("guild");
        if (Player.guildManager.isGuild)
        {
            return island;
        }

        Ways.Open<Tov_GuildJoinPage>("hallDoor");
        Ways.Open<Tov_Popup_GuildInfo>("openGuild");
        Hands.Confirm<Tov_Popup_GuildInfo>();
        Hands.Await("the guild's welcome", static () => Player.guildManager.isGuild);
        return Ways.FromWorld<Tov_GuildWorld>("guild");
    }
}
