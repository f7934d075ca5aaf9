namespace Hollin.TovRPG.Server;

/// <summary>What the server remembers of a player's part in a war, beside the ship.</summary>
[Stored("captain")]
internal sealed class Captain
{
    public int season;

    /// <summary>The numbers of times that the player has paid gems in this war to end a move, to end a repair and to refuel.</summary>
    public int moves, repairs, refuels;

    /// <summary>The id of the last thing that the ship has found, or 0 once the player has seen it.</summary>
    public int find;

    /// <summary>Whether the player wants to be reminded when the ship is repaired.</summary>
    public bool pushes = true;

    /// <summary>Whether the player has seen the announcement of the war, and whether they have seen that it has begun.</summary>
    public bool sawReady, sawStart;

    /// <summary>The login with which the lobby has told something. A client shows one line at each start, so news of the war then wait for the next login.</summary>
    public string newsLogin = "";

    /// <summary>The attacks of a war that is over of which the player hasn't heard yet. Those of the running war are with the <see cref="Ship"/>.</summary>
    public List<WarVisit> visits = [];

    /// <summary>The result of the last war, until the player has seen it.</summary>
    public Tov_NetGuildWarEndResult.ResultInfo? result;

    /// <summary>The player's record for a war. A new war brings back the first prices, forgets the last find, and is announced again. Everything else stays.</summary>
    public static Captain Of(int season, Call call)
    {
        Captain captain = call.Get<Captain>();
        if (captain.season < season)
        {
            captain.season = season;
            captain.moves = captain.repairs = captain.refuels = 0;
            captain.find = 0;
            captain.sawReady = captain.sawStart = false;
        }

        return captain;
    }

    /// <summary>Gives up the war's battle that the player has left for the lobby, and pays the wars that are over.</summary>
    public static void ReturnToLobby(Call call)
    {
        call.Get<Battle>().Leave(WarAttack.Start, call);
        if (WarOffice.UpToDate(call).OpenBattle(call) is { } battle)
        {
            WarOffice.Forfeit(battle.War, battle.Ship, call.Now);

            // The war may have waited only for this battle. Then it ends now.
            WarOffice.UpToDate(call);
        }
    }
}
