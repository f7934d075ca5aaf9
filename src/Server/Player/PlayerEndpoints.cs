namespace Hollin.TovRPG.Server;

/// <summary>Tells all that the client needs to know of the player. Each stored record writes its own part.</summary>
[Endpoint("user/game")]
internal sealed class UserGame : Handler<Tov_UserGame.userData, Tov_UserGame.ResultInfo>
{
    private static readonly Type[] Records =
        [.. typeof(UserGame).Assembly.GetTypes().Where(static type => type.IsAssignableTo(typeof(IPlayerState)) && type.IsClass)];

    public override bool OnlyReads => true;

    protected override Tov_UserGame.ResultInfo Answer(Tov_UserGame.userData body, Call call)
    {
        // Clients ask whenever the player enters the lobby, so this also settles what was left open. Such changes are stored only if they can't be worked out
        // again, as OnlyReads says.
        Captain.ReturnToLobby(call);
        MissionBook.UpToDate(call).ReviewGuide(call);

        Tov_UserGame.ResultInfo answer = Wire.Blank<Tov_UserGame.ResultInfo>();
        answer.User = new() { nickname = call.Account.Nickname, recent_time = Wire.WriteTime(call.Now) };
        answer.UserCharacter = new();
        answer.UserMissionGuideContinue = new();
        foreach (Type record in Records)
        {
            ((IPlayerState)call.Of(record, call.UserKey)).WriteTo(answer, answer.User, answer.UserCharacter, call);
        }

        return answer;
    }
}

/// <summary>Changes the player's portrait. Everybody may choose some of them. The others are for players who have had the hero.</summary>
[Endpoint("user/profile/setup")]
internal sealed class ProfileSetting : Handler<Tov_NetProfileSetting.userData, Tov_NetProfileSetting.ResultInfo>
{
    protected override Tov_NetProfileSetting.ResultInfo Answer(Tov_NetProfileSetting.userData body, Call call)
    {
        bool isForEverybody = body.profile_num is >= 1 and <= Tov_Popup_ProfileSelect.ForEverybody;
        if (!isForEverybody && !call.Get<HeroBook>().met.Contains(body.profile_num))
        {
            throw Refusal.NotPossible($"the player has no portrait {body.profile_num}");
        }

        call.Get<PlayerProgress>().profile = body.profile_num;
        return new() { profile_num = body.profile_num };
    }
}
