namespace ZenvoPlus;

/// <summary>What runs when the answer to a call comes.</summary>
public sealed class ZPEventHandler
{
    /// <summary>Answers whose method has this at its end report a failure.</summary>
    internal const string Failure = "Fail";

    public OnListener? Success;

    public OnListener? Fail;

    /// <param name="param">The answer's text.</param>
    public delegate void OnListener(string param);

    internal void Invoke(string method, string param) => (method.Contains(Failure) ? Fail : Success)?.Invoke(param);
}
