using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Raises dust behind a unit.</summary>
public sealed class Tov_DustManager : Component
{
    public Node? dustTemplate;
    public string templateName = "fx_dust";

    [State]
    public float timeDelay = 0.5f;

    [State]
    public Routine? dustRoutine;

    [State]
    public bool bDustOn;

    public void DustOn()
    {
    }

    public void DustOff()
    {
    }
}
