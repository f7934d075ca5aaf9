namespace Hollin.TovRPG.Server;

/// <summary>
/// Takes back a battle whose start was never answered. The client leads the player to the title next, and the new login would find an arena's fight or an attack
/// of the guild war lost.
/// </summary>
[Endpoint("user/battle/missed")]
internal sealed class BattleMissed : Handler<NoData, NoData>
{
    protected override NoData Answer(NoData body, Call call)
    {
        Battle.TakeBackUnanswered(call);
        return new();
    }
}
