using System.Diagnostics.CodeAnalysis;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a request does by itself when it fails, before its listeners hear of it.</summary>
[Flags]
public enum OnFailure
{
    Nothing = 0,
    Log = 1,

    /// <summary>Tells the server.</summary>
    Report = 2,
}

/// <summary>What all requests share. One class an endpoint: its page, the record it sends and the record it gets.</summary>
public abstract class Tov_NetRequest<TBody, TAnswer>(string page, OnFailure onFailure = OnFailure.Log) : Tov_NetProtocol(page)
    where TBody : class, new()
    where TAnswer : class, new()
{
    /// <summary>Filled by the caller, who may also send none.</summary>
    [AllowNull]
    public TBody data = new();

    /// <summary>Empty until the first good answer.</summary>
    public TAnswer resultInfo = Wire.Blank<TAnswer>();

    /// <summary>Refusals that belong to ordinary play, since the asking screen answers them. They are logged as information, not as errors.</summary>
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

    /// <summary>For requests that carry their answer into the player state themselves. False for an answer that can't be used.</summary>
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

/// <summary>A request without a body.</summary>
public abstract class Tov_NetRequest<TAnswer> : Tov_NetRequest<NoData, TAnswer>
    where TAnswer : class, new()
{
    protected Tov_NetRequest(string page, OnFailure onFailure = OnFailure.Log)
        : base(page, onFailure) => data = null;
}
