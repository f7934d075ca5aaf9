namespace Hollin.TovRPG.Server;

/// <summary>A stored record that the client gets to know on every entry to the lobby.</summary>
internal interface IPlayerState
{
    /// <summary>Writes its share of the answer.</summary>
    void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call);
}

/// <summary>A stored record that is not empty when a player begins. A record that an old account lacks begins when it is first needed.</summary>
internal interface IBegins
{
    void Begin(Call call, int owner);
}
