namespace ZenvoPlus;

/// <summary>What runs when the answer to a call comes.</summary>
public sealed class ZPEventHandler
{
    /// <summary>An answer reports a failure if the name of its method contains this. It is usually the end, as in "onLoginFail".</summary>
    internal const string Failure = "Fail";

    public OnListener? Success;

    public OnListener? Fail;

    /// <param name="param">The answer's text.</param>
    public delegate void OnListener(string param);

    internal void Invoke(string method, string param) => (method.Contains(Failure) ? Fail : Success)?.Invoke(param);
}
