namespace Hollin.TovRPG.Server;

/// <summary>What the end of the main guide brings. Each gift is given once.</summary>
internal static class TutorialGifts
{
    /// <summary>
    /// Gives the player the guide's hero and puts it into the first free slot of the first squad. Returns null for a player who has had the hero
    /// before.
    /// </summary>
    public static HeroCopy? BringHero(Call call)
    {
        HeroBook book = call.Get<HeroBook>();

        // The collection tells which heroes the player has had. In an old account it may still lack them.
        book.AddToCollection();
        if (book.met.Contains(Tov_TutorialManager.RewardHero))
        {
            return null;
        }

        SquadBook squads = call.Get<SquadBook>();
        int[] squad = [.. squads.Of(SquadNumber.Campaign1)];
        HeroCopy hero = book.Add(Tov_TutorialManager.RewardHero);
        if (Array.FindIndex(squad, static key => key <= 0) is >= 0 and var free)
        {
            squad[free] = hero.key;
            squads.Set(SquadNumber.Campaign1, squad, call);
        }

        return hero;
    }

    /// <summary>Sends the hearts. Returns false for a player who has had them before.</summary>
    public static bool SendHearts(Call call)
    {
        PlayerProgress progress = call.Get<PlayerProgress>();
        if (progress.hasTutorialReward)
        {
            return false;
        }

        progress.hasTutorialReward = true;
        call.Get<Mailbox>().Send("letter_tutorial", Tov_Property.Heart, Tov_TutorialManager.RewardHearts, call);
        return true;
    }
}

/// <summary>Stores how far the player is in the guides. Whoever ends or skips the main guide gets its gifts in any case.</summary>
[Endpoint("user/tutorial/setup")]
internal sealed class TutorialSetting : Handler<Tov_NetTutorialSetting.userData, Tov_NetTutorialSetting.ResultInfo>
{
    protected override Tov_NetTutorialSetting.ResultInfo Answer(Tov_NetTutorialSetting.userData body, Call call)
    {
        PlayerProgress progress = call.Get<PlayerProgress>();
        bool wasGuided = progress.IsGuided;
        progress.SetTutorial(body.tutorial);
        if (wasGuided && !progress.IsGuided)
        {
            // The client has asked for both gifts by now, unless its requests were lost.
            TutorialGifts.BringHero(call);
            TutorialGifts.SendHearts(call);
        }

        return new() { tutorial = progress.tutorial };
    }
}

/// <summary>Sends the hearts when the client asks for them, at the end of the main guide.</summary>
[Endpoint("user/tutorial/reward")]
internal sealed class TutorialReward : Handler<NoData, NoData>
{
    protected override NoData Answer(NoData body, Call call) =>
        TutorialGifts.SendHearts(call) ? new() : throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, "the guides were paid");
}

/// <summary>Brings the hero when the client asks for it, at the end of the main guide.</summary>
[Endpoint("user/general/acquire/particular")]
internal sealed class HeroFromGuides : Handler<Tov_NetTutorialGotcha.userData, Tov_NetTutorialGotcha.ResultInfo>
{
    protected override Tov_NetTutorialGotcha.ResultInfo Answer(Tov_NetTutorialGotcha.userData body, Call call) =>
        body.general_key == Tov_TutorialManager.RewardHero && TutorialGifts.BringHero(call) is { } hero
            ? new() { UserGeneral = [HeroBook.Row(hero, call)] }
            : throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"the guides don't bring hero {body.general_key}");
}
