namespace Hollin.TovRPG.Server;

/// <summary>Fuel of the player's ship.</summary>
[Stored("fuel")]
internal sealed class Fuel() : ModeTickets(Most, TimeSpan.FromMinutes(30))
{
    public const int Most = 10;

    public void FillUp(Call call)
    {
        if (Now(call) >= Most)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, "there is fuel enough");
        }

        count = Most;
    }
}

/// <summary>What only the player knows of his part in a war.</summary>
[Stored("captain")]
internal sealed class Captain
{
    /// <summary>Cards that are played as soon as they are found.</summary>
    private const int TailWind = 16;
    private const int GluePot = 17;
    private const int FalseFlag = 18;

    private const float CardChance = 0.15f;

    public int season;

    /// <summary>How often haste was paid for: repairs, fuel.</summary>
    public int repairs;
    public int refuels;

    public List<int> cards = [];

    /// <summary>What was found last, until it was seen.</summary>
    public int find;

    /// <summary>The next repair takes half the time.</summary>
    public bool hasGlue;

    /// <summary>Until then the ship sails under a false flag.</summary>
    public DateTime hidden;

    public bool pushes = true;
    public bool sawReady;
    public bool sawStart;

    /// <summary>Wars whose end was paid, and seen.</summary>
    public int paid;
    public int seen;

    /// <summary>A new war begins with nothing.</summary>
    public static Captain Of(int season, Call call)
    {
        Captain captain = call.Get<Captain>();
        if (captain.season != season)
        {
            captain.season = season;
            (captain.repairs, captain.refuels, captain.find) = (0, 0, 0);
            (captain.hasGlue, captain.sawReady, captain.sawStart) = (false, false, false);
            captain.cards.Clear();
        }

        return captain;
    }

    /// <summary>Finds something at the end of a move: seldom a card, else whatever floats about.</summary>
    /// <returns>The card, or 0.</returns>
    public int Search(Call call)
    {
        bool isCard = call.Random.NextSingle() < CardChance;
        List<WarWeight.Param> things = call.Table<WarWeight>().Rows(isCard ? 0 : 1);
        int id = things[RandomRewards.Pick([.. things.Select(static thing => thing.weight)], call.Random)].id;
        if (!isCard)
        {
            find = id;
            if (call.Data.GetGuildWarMoveEventData(id) is { type: > 0 } found)
            {
                Rewards.Give((Tov_Property)found.type, (int)found.count, call);
            }

            return 0;
        }

        switch (id)
        {
            case TailWind:
                call.Get<Fuel>().Add((int)(call.Data.GetGuildWarEventData(id)?.value ?? 0), call);
                break;
            case GluePot:
                hasGlue = true;
                break;
            case FalseFlag:
                hidden = call.Now.AddHours(1);
                break;
            default:
                if (!cards.Contains(id))
                {
                    cards.Add(id);
                }

                break;
        }

        return id;
    }
}
