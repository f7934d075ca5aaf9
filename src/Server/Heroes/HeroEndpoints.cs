/*
 * Answers requests about the hero list itself: reading it, locking a hero, clearing the mark of
 * new heroes, widening the room, and three about prisoners. Apart from the prisoner handlers,
 * which touch no player state, they work on the player's HeroBook and change it or its copies in
 * place. Rows are built by HeroBook after the change, so they carry the new flags.
 */
namespace Hollin.TovRPG.Server;

[Endpoint("user/general/list")]
internal sealed class HeroList : Handler<NoData, Tov_NetHeroList.ResultInfo>
{
    protected override Tov_NetHeroList.ResultInfo Answer(NoData body, Call call) =>
        new() { UserGeneral = HeroBook.Rows(call.Get<HeroBook>().list, call) };
}

[Endpoint("user/general/lock")]
internal sealed class HeroLock : Handler<Tov_NetHeroLock.userData, NoData>
{
    protected override NoData Answer(Tov_NetHeroLock.userData body, Call call)
    {
        // Any positive number locks, and 0 or less unlocks. HeroBook.Spend refuses a locked hero,
        // so it can't be retired, combined or used up for overpowering.
        call.Get<HeroBook>().Require(body.user_general_idx).isLocked = body.is_lock > 0;
        return new();
    }
}

/// <summary>Notes that the player has looked at all new heroes.</summary>
[Endpoint("user/general/confirm")]
internal sealed class ConfirmHeroes : Handler<NoData, Tov_NetConfirmHero.ResultInfo>
{
    protected override Tov_NetConfirmHero.ResultInfo Answer(NoData body, Call call)
    {
        // The array is filled before the marks are cleared. A lazy query would run again for the
        // rows and find nobody, since isNew is false by then.
        HeroCopy[] seen = [.. call.Get<HeroBook>().list.Where(static copy => copy.isNew)];
        foreach (HeroCopy copy in seen)
        {
            copy.isNew = false;
        }

        return new() { UserGeneral = HeroBook.Rows(seen, call) };
    }
}

[Endpoint("user/general/confirm/target")]
internal sealed class ConfirmHero : Handler<Tov_NetConfirmHeroTarget.userData, Tov_NetConfirmHeroTarget.ResultInfo>
{
    protected override Tov_NetConfirmHeroTarget.ResultInfo Answer(Tov_NetConfirmHeroTarget.userData body, Call call)
    {
        HeroCopy copy = call.Get<HeroBook>().Require(body.user_general_idx);
        // A hero who was already seen passes too, and just gets its row back.
        copy.isNew = false;
        return new() { UserGeneral = [HeroBook.Row(copy, call)] };
    }
}

[Endpoint("user/general/iven/upgrade")]
internal sealed class HeroRoom : Handler<Tov_NetHeroInvenUpgrade.userData, Tov_NetHeroInvenUpgrade.ResultInfo>
{
    protected override Tov_NetHeroInvenUpgrade.ResultInfo Answer(Tov_NetHeroInvenUpgrade.userData body, Call call)
    {
        HeroBook book = call.Get<HeroBook>();
        // BuyMore returns the room to keep, which replaces the old one. The gems in the answer are
        // read from the bag only after that.
        book.room = InventoryCapacity.BuyMore(InventoryExpansion.Heroes, book.room, body.max_general_inven, call);
        return new() { cash_count = call.Get<Bag>()[Tov_Property.Gem], max_general_inven = book.room };
    }
}

/// <summary>Reserved, like the two after it: no screen asks for prisoners, and no battle takes any.</summary>
[Endpoint("user/general/prison/list")]
internal sealed class Prisoners : Handler<NoData, Tov_NetPrisonerList.ResultInfo>
{
    protected override Tov_NetPrisonerList.ResultInfo Answer(NoData body, Call call) => new() { prison_general_list = [] };
}

[Endpoint("user/general/prison/enter")]
internal sealed class PrisonerCapture : Handler<Tov_NetPrisonHero.userData, Tov_NetPrisonHero.ResultInfo>
{
    /// <summary>
    /// Refused whatever key is sent, so the request changes nothing.
    /// </summary>
    protected override Tov_NetPrisonHero.ResultInfo Answer(Tov_NetPrisonHero.userData body, Call call) =>
        throw Refusal.NotPossible($"no battle captures hero {body.general_key}");
}

[Endpoint("user/general/prison/escape")]
internal sealed class PrisonerRescue : Handler<Tov_NetPrisonerRescue.userData, Tov_NetPrisonerRescue.ResultInfo>
{
    protected override Tov_NetPrisonerRescue.ResultInfo Answer(Tov_NetPrisonerRescue.userData body, Call call) =>
        throw Refusal.NotPossible($"hero {body.general_key} is free");
}
