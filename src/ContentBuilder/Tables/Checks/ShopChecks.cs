/*
 * Tests the regular shops, the event shop with its events, and the chances of draws and boxes.
 * Check runs the three groups in turn, without shared state. In Shops the position of a sheet
 * decides its rules, above all which currency its rows may cost, so moving a sheet means changing
 * the indexes here. Chances accepts sums that lie close to 1.
 */
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of the shops, the events and the chances of draws.</summary>
internal sealed class ShopChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int Gold = (int)Tov_Property.GoldCoin;
    private const int Gems = (int)Tov_Property.Gem;
    private const int Hearts = (int)Tov_Property.Heart;
    private const int Stamps = (int)Tov_Property.Mileage;

    /// <summary>The lines of <see cref="Tov_Popup_GoodsInfo"/>, which shows what the player is about to buy.</summary>
    private const int LinesOfGoods = 3;

    protected override void Check()
    {
        Shops();
        Events();
        Chances();
    }

    /// <summary>Checks the shops of gold, gems, goods and draws, which have a sheet each, in this order.</summary>
    private void Shops()
    {
        ShopData shops = Tables.Get<ShopData>();
        MustHave<ShopData>(shops.sheets.Count == 4, "has four shops");
        // Ids are tested per sheet, so each shop numbers its rows from 1 and the same id can
        // appear in several shops.
        shops.sheets.ForEach(sheet => CountsUp(sheet.list, static row => row.id, from: 1));
        shops.Rows().ForEach(row => Must(row.costtype == Gems, row, "gold is sold for gems"));
        shops.Rows(1).ForEach(row => Must(row.costtype == 0 && row.pid.Length == 2, row, "gems are sold for real money, under two product ids"));
        shops.Rows(2).ForEach(row => Must(
            row.costtype is Gold or Gems or Hearts or Stamps && row.limit > 0,
            row,
            "goods are paid with gold, gems, hearts or stamps, and have a limit"));

        List<ShopRenewal.Param> renewals = Tables.Get<ShopRenewal>().Rows();
        renewals.ForEach(row => Must(row.days is 1 or 7 or 28, row, "the shops have words for limits of a day, a week and four weeks"));

        List<ShopData.Param> draws = shops.Rows(3);
        // SequenceEqual fixes number and order together: a fifth draw, or hearts in any place but
        // the last, fails.
        MustHave<ShopData>(
            draws.Select(static row => row.costtype).SequenceEqual([Gems, Gems, Gems, Hearts]),
            "has three draws for gems, and then the lucky letter for hearts");
        draws.ForEach(row => Must(row.count is > 0 and <= 11, row, "a draw has 1 to 11 results"));
    }

    private void Events()
    {
        List<EventShopItem.Param> goods = Tables.Get<EventShopItem>().Rows();
        Unique(goods, static row => row.id);
        foreach (EventShopItem.Param row in goods)
        {
            Must(row.cost == 0 || row.pid.Length == 2, row, "what costs real money has two product ids");
            // The closing 0 counts as an entry, so two items need three types and three counts.
            Must(row.type.Length == row.count.Length && row.type is [.., 0], row, "type and count go together and end with 0");
            // The pattern splits off the apostrophe and keeps the rest as end. A rest of 0 passes
            // without being read as a time; anything else must give a time later than the default
            // DateTime.
            Must(
                row.endtime is ['\'', .. var end] && (end == "0" || Wire.ReadTime(end) > default(DateTime)),
                row,
                "endtime is an apostrophe, then 0 or a date");
            Must(row.minlevel <= row.maxlevel, row, "minlevel isn't above maxlevel");
            Must(row.limit > 0, row, "event goods have a limit, since their cards show how many are left");
            Must(row.Contents().Count() <= LinesOfGoods, row, "event goods hold up to three items, since the window that sells them has three lines");
        }

        Unique(Tables.Get<EventShopData>().Rows(), static row => row.id);

        List<GameEventInfo.Param> events = Tables.Get<GameEventInfo>().Rows();
        CountsUp(events, static row => row.type, from: 0);
        Unique(events, static row => row.name);
    }

    private void Chances()
    {
        foreach (DrawChance.Sheet sheet in Tables.Get<DrawChance>().sheets)
        {
            // The two columns are summed separately, so each must reach 1 by itself.
            Must(
                IsWhole(sheet.list.Sum(static row => row.chance)) && IsWhole(sheet.list.Sum(static row => row.doubled)),
                sheet.list[0],
                $"chances of {sheet.name} add up to 1");
        }

        foreach (BoxContent.Param box in Tables.Get<BoxContent>().Rows())
        {
            bool isDrawn = box.kind is BoxContent.Kind.Hero or BoxContent.Kind.Equipment;
            // Boxes of heroes or equipment are judged by their chances alone, and other kinds only
            // by having a reward.
            bool holdsSomething = isDrawn ? IsWhole(box.chance.Sum()) : box.reward.Length > 0;
            Must(holdsSomething, box, "a box holds something: chances that add up to 1, or rewards");
            // Holds for drawn boxes too, where two empty lists match.
            Must(box.reward.Length == box.rewardCount.Length && box.count > 0, box, "each reward has its count");
        }

        // Sums of float fractions seldom hit 1 exactly, so a small distance is allowed: 0.9997
        // passes and 0.999 fails.
        static bool IsWhole(float chance) => MathF.Abs(chance - 1) < 0.0005f;
    }
}
