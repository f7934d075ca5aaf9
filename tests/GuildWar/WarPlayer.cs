using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;
using Field = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.ResultInfo;

namespace Tests.GuildWar;

/// <summary>A player in a guild of residents, who takes part in its war.</summary>
internal sealed class WarPlayer
{
    private readonly TestServer server;

    /// <param name="guild">Which of the guilds with room the player joins, counted from 0.</param>
    public WarPlayer(TestServer server, string name, int guild = 0)
    {
        this.server = server;
        Key = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.Gem, 500), name);
        int[] heroes = server.Touch(Key, (SquadBook squads, Call _) => squads.Of(SquadNumber.Campaign1).ToArray());
        server.Ask(
            new Tov_NetSlotSetup
            {
                data =
                {
                    group_no = SquadNumber.GuildWar,
                    slot_1 = heroes[0],
                    slot_2 = heroes[1],
                    slot_3 = heroes[2],
                    slot_4 = heroes[3],
                    slot_5 = heroes[4],
                },
            },
            Key);
        server.Touch(Key, call => JoinAnyGuild(call, choice: guild));
        server.Ask(new Tov_NetGuildWarMatchInfo(), Key);
    }

    public int Key { get; }

    public Tov_NetGuildWarFieldInfo.PlayerData Ship => Look().player_list.Single(ship => ship.user_key == Key);

    /// <summary>How many letters about a war the player has.</summary>
    public int Letters => server.Touch(Key, (Mailbox box, Call _) => box.letters.Count(static letter => letter.title == "letter_war"));

    /// <summary>Lets a player change to a guild that has room, and enough members for both fleets to have some ships to fight.</summary>
    public static void JoinAnyGuild(Call call, int choice)
    {
        var hall = GuildHall.UpToDate(call);
        if (hall.GuildOf(call.UserKey) is { } old)
        {
            hall.Remove(old, old.Find(call.UserKey)!, call);
        }

        Guild[] open = [.. hall.guilds.Where(static guild => !guild.IsFull && guild.members.Count >= 5)];
        open[choice % open.Length].Add(call.UserKey, call);
    }

    public Field Look() => server.Ask(new Tov_NetGuildWarFieldInfo(), Key).Answer;

    public (int Result, Tov_NetGuildWarMove2.ResultInfo Answer) Move(int x, int y) =>
        server.Ask(new Tov_NetGuildWarMove2 { data = { target_x = x, target_y = y } }, Key);

    public Tov_NetGuildWarReduceItem.ResultInfo BuyShortcut(WarShortcut kind) =>
        server.Ask(new Tov_NetGuildWarReduceItem { data = { type = (int)kind + 1 } }, Key).Answer;

    public int Attack(int target) => server.Ask(new Tov_NetGuildWarBattleStart { data = { target_user_key = target } }, Key).Result;

    /// <summary>Fights an enemy, and gives what that brings.</summary>
    /// <param name="target">The enemy's key.</param>
    /// <param name="star">The stars of a victory, or 0 for a defeat.</param>
    /// <param name="felled">The slots of the enemy's heroes who have fallen. After a victory all have.</param>
    public (int Points, int Bonus, int Streak) Fight(int target, int star, params int[] felled)
    {
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Attack(target));
        server.Now += TimeSpan.FromSeconds(10);
        return Report(star, felled);
    }

    /// <summary>Reports how a battle has ended, and gives what that brings.</summary>
    public (int Points, int Bonus, int Streak) Report(int star, params int[] felled)
    {
        // The client proves its victory without the time of the start, which it isn't told in a war.
        int code = server.Touch(Key, static (ServerBattle battle, Call _) => VictoryProof.Of(battle.level, battle.heroesOwned, startTime: 0));
        var report = new Tov_NetGuildWarBattleEnd { data = { star = star, code = code, die_slot_list = felled } };
        Tov_NetGuildWarBattleEnd.ResultInfo end = server.Ask(report, Key).Answer;
        return (end.add_point, end.win_point, end.hit_cnt);
    }

    /// <summary>Puts the player's ship beside that of an enemy, both ready to fight, and gives the enemy's key.</summary>
    /// <param name="index">The enemy's place in its guild, from 0.</param>
    public int MoveBesideEnemy(int index) => server.Touch(Key, call =>
    {
        (War war, Ship mine) = call.MyWar();
        Ship enemy = war.theirs.ships[index];

        // Both stop whatever they do, and so does whoever attacks one of them.
        int[] fighters = [mine.key, enemy.key];
        foreach (Ship ship in war.Ships().Where(ship => fighters.Contains(ship.key) || fighters.Contains(ship.target)).ToArray())
        {
            ship.Stop(call.Now, minutes: 30);
        }

        mine.cell = new Sea(war, call).FreeNear(enemy.cell);
        return enemy.key;
    });
}
