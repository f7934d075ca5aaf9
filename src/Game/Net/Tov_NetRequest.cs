using System.Diagnostics.CodeAnalysis;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a request does by itself when it fails, before its listeners run.</summary>
[Flags]
public enum OnFailure
{
    Nothing = 0,
    Log = 1,

    /// <summary>Tells the server.</summary>
    Report = 2,
}

/// <summary>The base of all requests. Each endpoint has a class with its page, the record that it sends and the record that it gets.</summary>
public abstract class Tov_NetRequest<TBody, TAnswer>(string page, OnFailure onFailure = OnFailure.Log) : Tov_NetProtocol(page)
    where TBody : class, new()
    where TAnswer : class, new()
{
    /// <summary>The record to send. The caller fills it in, or sets it to null to send none.</summary>
    [AllowNull]
    public TBody data = new();

    /// <summary>The record of the last good answer. Until there was one, it is empty.</summary>
    public TAnswer resultInfo = Wire.Blank<TAnswer>();

    /// <summary>
    /// The result codes that the asking screen handles itself. They belong to ordinary play, so they are logged as information and not as errors.
    /// </summary>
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

    /// <summary>
    /// Carries the answer into the player's state, for requests that do so themselves. Returns false for an answer that can't be used.
    /// </summary>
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
