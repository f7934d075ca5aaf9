namespace Hollin.TovRPG.Server;

/// <summary>Turns five heroes or pieces of a rarity into a new one. Each time fills a gauge, and once it is full, the next rarity is sure.</summary>
[Stored("composition")]
internal sealed class Composition : IPlayerState
{
    /// <summary>How many heroes or pieces of one rarity make a new one. The client has a slot for each in <c>menuui/combine-bench</c>.</summary>
    public const int Ingredients = 5;

    /// <summary>The number of rarities that have a gauge: D, C, B and A.</summary>
    private const int Gauges = 4;

    /// <summary>How full the gauges are, by rarity.</summary>
    public int[] heroes = new int[Gauges];

    public int[] equipment = new int[Gauges];

    /// <summary>Combines several heroes or pieces of one rarity, and gives the rarity of the new one.</summary>
    /// <param name="sheet"><see cref="CombineChance.Heroes"/> or <see cref="CombineChance.Equipment"/>.</param>
    public int Combine(int sheet, int worth, int count, Call call)
    {
        if (count != Ingredients || call.Data.GetCombineChances(sheet).Find(row => row.worth == worth) is not { } outcome)
        {
            throw new Refusal(Tov_NetErrorCode.MISMATCH_RARE, $"{count} of rarity {worth} make nothing");
        }

        int[] gauge = sheet == CombineChance.Heroes ? heroes : equipment;
        if (worth < gauge.Length)
        {
            if (gauge[worth] >= FullGauge(sheet, worth, call))
            {
                gauge[worth] = 0;
                return outcome.better;
            }

            gauge[worth]++;
        }

        return call.Random.NextSingle() < outcome.chance ? outcome.better : worth;
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        character.general_compose_d_mileage = heroes[0];
        character.general_compose_c_mileage = heroes[1];
        character.general_compose_b_mileage = heroes[2];
        character.general_compose_a_mileage = heroes[3];
        character.equip_compose_d_mileage = equipment[0];
        character.equip_compose_c_mileage = equipment[1];
        character.equip_compose_b_mileage = equipment[2];
        character.equip_compose_a_mileage = equipment[3];
    }

    /// <summary>How often something of a rarity has to be combined until a better one is sure.</summary>
    private static int FullGauge(int sheet, int worth, Call call) => sheet == CombineChance.Heroes
        ? call.Data.GetHeroCompostionData()[worth].maxmileage
        : call.Data.GetTreasureCompostionData()[worth].maxmileage;
}
