namespace Hollin.TovRPG.Server;

/// <summary>A stored record that is sent to the client on every entry to the lobby.</summary>
internal interface IPlayerState
{
    /// <summary>Writes the record's part of the answer.</summary>
    void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call);
}
