namespace Hollin.TovRPG.Server;

/// <summary>The smith's prices and materials. There is one material for each grade except the best.</summary>
internal static class Smithy
{
    /// <summary>The number of grades that have a material, from grade 0 on.</summary>
    private const int Grades = EquipBook.TopGrade;

    public static TreasureUp.Param Prices(int grade, Call call) =>
        call.Data.GetTreasureUp(grade) ?? throw new InvalidDataException($"Nobody knows what equipment of grade {grade} costs.");

    /// <summary>The grade of equipment that a material makes. The request is refused for anything else.</summary>
    public static int GradeOf(int material)
    {
        int grade = material - (int)Tov_Property.Equip_Material_0;
        return grade is >= 0 and < Grades ? grade : throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, $"item {material} makes nothing");
    }
}

/// <summary>Uses up other pieces of the same type, such as weapons, to raise a piece by a level. They and the gold are gone even if it fails.</summary>
[Endpoint("user/equip/reinforce")]
internal sealed class EquipLevelUp : Handler<Tov_NetEquipLevelUp.userData, Tov_NetEquipLevelUp.ResultInfo>
{
    protected override Tov_NetEquipLevelUp.ResultInfo Answer(Tov_NetEquipLevelUp.userData body, Call call)
    {
        EquipBook book = call.Get<EquipBook>();
        (UserEquipData piece, TreasureData.Param row) = book.Require(body.equip_idx, call);
        if (piece.reinforce >= EquipBook.MaxLevel(piece))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, $"piece {piece.idx} is at its last level");
        }

        if (body.idx_list.Contains(piece.idx))
        {
            throw Refusal.NotPossible($"piece {piece.idx} can't swallow itself");
        }

        TreasureUp.Param prices = Smithy.Prices(row.grade, call);
        Swallow(body.idx_list, row.type, prices.levelPoint[piece.reinforce], call);
        Bag bag = call.Get<Bag>();
        bag.Take(Tov_Property.GoldCoin, prices.levelCost[piece.reinforce]);
        bool isRaised = call.Random.NextSingle() < call.Data.GetUpgradeChance(row.grade, piece.reinforce);

        // This mission counts attempts, and the one below only those that succeed.
        call.Count(MissionEvent.EquipmentRaised);
        if (isRaised)
        {
            piece.reinforce++;
            call.Count(MissionEvent.EquipmentImproved);
        }

        return new() { is_success = isRaised ? 1 : 0, equip_info = piece, now_money = bag[Tov_Property.GoldCoin] };
    }

    /// <summary>Uses pieces up. The request is refused if they are of another type than the raised one, or give too few points.</summary>
    private static void Swallow(int[] keys, int type, int pointsWanted, Call call)
    {
        // Whether the pieces fit is seen only afterwards. A refused request changes nothing, so they aren't lost then.
        KnownPiece[] swallowed = call.Get<EquipBook>().Spend(keys, call);
        int points = swallowed.Sum(other => Smithy.Prices(other.Row.grade, call).point[other.Piece.reinforce]);

        // Pieces of the best grade are never used up.
        bool isFitting = swallowed.All(other => other.Row.type == type && other.Row.grade < EquipBook.TopGrade);
        if (!isFitting || points < pointsWanted)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, $"{points} points of {pointsWanted}, or pieces of another type");
        }
    }
}

/// <summary>Makes pieces of a grade from its material.</summary>
[Endpoint("user/equip/production")]
internal sealed class EquipMake : Handler<Tov_NetEquipMake.userData, Tov_NetEquipMake.ResultInfo>
{
    /// <summary>The most pieces that can be made at once. Clients ask for one at a time.</summary>
    private const int Most = 10;

    protected override Tov_NetEquipMake.ResultInfo Answer(Tov_NetEquipMake.userData body, Call call)
    {
        int grade = Smithy.GradeOf(body.item_type);
        if (body.cnt is < 1 or > Most)
        {
            throw Refusal.NotPossible($"{body.cnt} pieces can't be made at once");
        }

        TreasureUp.Param prices = Smithy.Prices(grade, call);
        var material = (Tov_Property)body.item_type;
        Bag bag = call.Get<Bag>();
        bag.Take(material, prices.material * body.cnt);
        bag.Take(Tov_Property.GoldCoin, prices.makeCost * body.cnt);
        UserEquipData[] made = [.. Enumerable.Range(0, body.cnt).Select(_ => RandomRewards.GivePiece(grade, RandomRewards.AnyType, call))];
        call.Count(MissionEvent.EquipmentMade, made.Length);
        call.Count(MissionEvent.EquipmentGot, made.Length);
        return new()
        {
            equip_list = made,
            user_item = new() { item_key = body.item_type, item_count = bag[material] },
            now_money = bag[Tov_Property.GoldCoin],
        };
    }
}

/// <summary>Turns five pieces of a grade into one of the same grade or the next.</summary>
[Endpoint("user/equip/compose")]
internal sealed class EquipComposition : Handler<Tov_NetEquipComposition.userData, Tov_NetEquipComposition.ResultInfo>
{
    protected override Tov_NetEquipComposition.ResultInfo Answer(Tov_NetEquipComposition.userData body, Call call)
    {
        // If they don't fit, the refusal gives them back.
        if (call.Get<EquipBook>().Spend(body.idx_list, call).Any(spent => spent.Row.grade != body.rare))
        {
            throw new Refusal(Tov_NetErrorCode.MISMATCH_RARE, $"the pieces are not all of grade {body.rare}");
        }

        Composition composition = call.Get<Composition>();
        int grade = composition.Combine(CombineChance.Equipment, body.rare, body.idx_list.Length, call);
        UserEquipData made = RandomRewards.GivePiece(grade, RandomRewards.AnyType, call);
        call.Count(MissionEvent.EquipmentCombined);

        // Clients call the grades from 0 on D, C, B and A.
        int[] gauge = composition.equipment;
        return new()
        {
            is_success = grade > body.rare,
            equip_info = made,
            equip_compose_d_mileage = gauge[0],
            equip_compose_c_mileage = gauge[1],
            equip_compose_b_mileage = gauge[2],
            equip_compose_a_mileage = gauge[3],
        };
    }
}

/// <summary>Reserved: the workshop has no button that sells materials.</summary>
[Endpoint("user/treasure/piece/sell")]
internal sealed class MaterialSell : Handler<Tov_NetMaterialSell.userData, Tov_NetMaterialSell.ResultInfo>
{
    protected override Tov_NetMaterialSell.ResultInfo Answer(Tov_NetMaterialSell.userData body, Call call)
    {
        int price = Smithy.Prices(Smithy.GradeOf(body.piece_key), call).materialSell;
        if (body.piece_count < 1)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, $"{body.piece_count} can't be sold");
        }

        var material = (Tov_Property)body.piece_key;
        Bag bag = call.Get<Bag>();
        bag.Take(material, body.piece_count);
        bag.Add(Tov_Property.GoldCoin, (long)price * body.piece_count);
        return new() { piece_key = body.piece_key, piece_count = bag[material], money_count = bag[Tov_Property.GoldCoin] };
    }
}
