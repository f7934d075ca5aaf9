namespace Hollin.TovRPG.Server;

/// <summary>Takes the report of a battle, and pays once for it.</summary>
/// <param name="start">The endpoint on which such battles begin, which is also their <see cref="Battle.mode"/>.</param>
internal abstract class BattleReport<TBody, TAnswer>(string start) : Handler<TBody, TAnswer>
    where TBody : class, new()
    where TAnswer : class, new()
{
    protected sealed override TAnswer Answer(TBody body, Call call)
    {
        Battle battle = call.Get<Battle>();
        if (battle.mode != start || !IsAbout(battle, body))
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "no such battle has begun");
        }

        // A client that missed the answer reports again. It gets the same answer, and nothing is paid twice.
        if (Wire.TryRead(battle.answer, out TAnswer? first))
        {
            return first;
        }

        TAnswer answer = Take(body, battle, call);
        battle.answer = Wire.Write(answer);
        return answer;
    }

    /// <summary>Whether the report is about this battle. A report that names no place can only be about the last one.</summary>
    protected virtual bool IsAbout(Battle battle, TBody body) => true;

    /// <summary>Checks the report and pays.</summary>
    protected abstract TAnswer Take(TBody body, Battle battle, Call call);
}
