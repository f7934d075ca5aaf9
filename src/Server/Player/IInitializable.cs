namespace Hollin.TovRPG.Server;

/// <summary>A stored record that isn't empty for a new player. An account from before there was such a record gets it when it is first needed.</summary>
internal interface IInitializable
{
    /// <summary>Fills the record.</summary>
    /// <param name="owner">The player to whom it belongs, who may be another one than the player who asks; or <see cref="Call.Everybody"/>.</param>
    void Initialize(Call call, int owner);
}
