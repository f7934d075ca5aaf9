namespace Hollin.TovRPG.Server;

/// <summary>A stored record that is sent to the client on every entry to the lobby.</summary>
internal interface IPlayerState
{
    /// <summary>Writes the record's part of the answer.</summary>
    void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call);
}

/// <summary>A stored record that isn't empty for a new player. An account from before there was such a record gets it when it is first needed.</summary>
internal interface IBegins
{
    /// <summary>Fills the record.</summary>
    /// <param name="owner">The player to whom it belongs, who may be another one than the player who asks; or <see cref="Call.Everybody"/>.</param>
    void Begin(Call call, int owner);
}
