using System.Buffers;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench.Town;

/// <summary>A server of its own for one player, without a network and with a clock that the measurement moves.</summary>
internal sealed class TownServer : IDisposable
{
    private readonly GameServer game;

    public TownServer(DateTime begin, int seed)
    {
        Now = begin;
        game = new GameServer(new ServerSetup { ContentFolder = BenchStage.ContentFolder, Calendar = () => Now, Seed = seed });
    }

    public DateTime Now { get; set; }

    /// <summary>The key of the player, once there is one.</summary>
    public int Player { get; private set; }

    /// <summary>Makes the account of somebody who has played for a day.</summary>
    public void Join() => Player = new GrownAccount(Days: 1).Create(game, member: "Bench");

    /// <summary>Does something on the server in the player's name.</summary>
    public T Do<T>(Func<Call, T> step) => game.Do(Player, step);

    /// <inheritdoc cref="Do{T}"/>
    public void Do(Action<Call> step) => game.Do(Player, step);

    /// <summary>Sends a request as the player's client does.</summary>
    public (int Result, TAnswer Answer) Ask<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        var bytes = new ArrayBufferWriter<byte>();
        game.Answer(request.page, Wire.Write(new SendData { user_key = Player, data = request.data }), bytes);
        return Wire.TryRead(Encoding.UTF8.GetString(bytes.WrittenSpan), out ReciveData? envelope)
            ? (envelope.result, Wire.TryRead(envelope.data, out TAnswer? answer) ? answer : new TAnswer())
            : throw new InvalidDataException("There is no envelope.");
    }

    public void Dispose() => game.Dispose();
}
