namespace Hollin.TovRPG.Server;

/// <summary>A stored record that is sent to the client on every entry to the lobby.</summary>
internal interface IPlayerState
{
    /// <summary>
    /// Writes what the client has to know of the record into the answer and its parts. What it changes meanwhile may not be stored, since the request counts as
    /// one that only reads (<see cref="UserGame.OnlyReads"/>).
    /// </summary>
    void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call);
}
