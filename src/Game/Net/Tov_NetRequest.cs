using System.Diagnostics.CodeAnalysis;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a request does by itself when it fails, before its listeners hear of it.</summary>
[Flags]
public enum OnFailure
{
    /// <summary>For requests whose listeners say enough by themselves.</summary>
    Nothing = 0,

    Log = 1,

    /// <summary>Tells the server.</summary>
    Report = 2,
}

/// <summary>
/// What all requests share. There is one class for each endpoint, with its page, the record that it sends (<c>userData</c>) and the record that it gets
/// (<c>ResultInfo</c>).
/// </summary>
/// <remarks>
/// The fields have the names of the protocol, and these rules hold where a record says nothing else. Levels count from 1. A yes or no is 1 or 0. Times are
/// texts for <see cref="Wire.ReadTime"/>. What a battle's start answers as <c>time</c> is its beginning in seconds since 1970. <c>now_…</c> is what the
/// player has left, and <c>…_dt</c> of tickets is when the next one comes. A field that the server doesn't fill is 0 or empty. Some fields are filled and
/// never read.
/// </remarks>
public abstract class Tov_NetRequest<TBody, TAnswer>(string page, OnFailure onFailure = OnFailure.Log) : Tov_NetProtocol(page)
    where TBody : class, new()
    where TAnswer : class, new()
{
    /// <summary>Filled by the caller, who may also send none.</summary>
    [AllowNull]
    public TBody data = new();

    /// <summary>Empty until the first good answer.</summary>
    public TAnswer resultInfo = Wire.Blank<TAnswer>();

    /// <summary>Result codes that the asking screen handles itself. They belong to ordinary play and are logged as information, not as errors.</summary>
    internal ICollection<int>? KnownCodes { get; set; }

    protected override object? requestData => data;

    /// <summary>The request's name in the log. A subclass that only changes the endpoint is logged under the name of its base class.</summary>
    protected virtual string Title
    {
        get
        {
            Type type = GetType();
            while (type.BaseType is { IsGenericType: false } parent)
            {
                type = parent;
            }

            return type.Name;
        }
    }

    public override void Result(int ok, string text)
    {
        base.Result(ok, text);
        if (resultCode == Tov_NetErrorCode.SUCCESS && !ReadAnswer())
        {
            FailExchange(text);
        }

        bool success = resultCode == Tov_NetErrorCode.SUCCESS;
        if (!success)
        {
            TellFailure($"{Title} Error {resultCode}");
        }

        Complete(success);
    }

    /// <summary>Some requests carry their answer into the player state themselves, and do it here. Returns false for an answer that can't be used.</summary>
    protected virtual bool TakeAnswer() => true;

    private bool ReadAnswer()
    {
        if (!Wire.TryRead(resultData, out TAnswer? answer))
        {
            return false;
        }

        resultInfo = answer;
        return TakeAnswer();
    }

    private void TellFailure(string line)
    {
        if (onFailure.HasFlag(OnFailure.Log))
        {
            Log.Write(KnownCodes?.Contains(resultCode) == true ? LogKind.Info : LogKind.Error, line, "");
        }

        if (onFailure.HasFlag(OnFailure.Report))
        {
            Tov_NetErrorLog.Send(line);
        }
    }
}

/// <summary>
/// A request without a body. It sends null in its place. A few others have no data either but send an empty body, a <see cref="NoData"/>, since the protocol
/// wants one for their pages.
/// </summary>
public abstract class Tov_NetRequest<TAnswer> : Tov_NetRequest<NoData, TAnswer>
    where TAnswer : class, new()
{
    protected Tov_NetRequest(string page, OnFailure onFailure = OnFailure.Log)
        : base(page, onFailure) => data = null;
}
