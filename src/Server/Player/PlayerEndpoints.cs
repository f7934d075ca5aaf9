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
        // Clients ask whenever the player enters the lobby. What this changes is stored if it can't be worked out again.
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

/// <summary>Changes the picture of the player's profile.</summary>
[Endpoint("user/profile/setup")]
internal sealed class ProfileSetting : Handler<Tov_NetProfileSetting.userData, Tov_NetProfileSetting.ResultInfo>
{
    /// <summary>The number of pictures that everybody has. The others are those of heroes whom the player has had.</summary>
    private const int Pictures = 3;

    protected override Tov_NetProfileSetting.ResultInfo Answer(Tov_NetProfileSetting.userData body, Call call)
    {
        bool isForEverybody = body.profile_num is >= 1 and <= Pictures;
        if (!isForEverybody && !call.Get<HeroBook>().met.Contains(body.profile_num))
        {
            throw Refusal.NotPossible($"the player has no picture {body.profile_num}");
        }

        call.Get<PlayerProgress>().profile = body.profile_num;
        return new() { profile_num = body.profile_num };
    }
}
