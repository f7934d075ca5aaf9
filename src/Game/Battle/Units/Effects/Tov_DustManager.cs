using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Raises dust behind a unit.</summary>
public sealed class Tov_DustManager : Component
{
    /// <summary>The number of puffs that are made in advance for all units.</summary>
    private const int PoolSize = 50;

    /// <summary>The model of a puff of dust. If there is none, the template <see cref="templateName"/> is used.</summary>
    public Node? dustTemplate;

    public string templateName = "fx_dust";

    /// <summary>The seconds until the next puff, drawn anew before each.</summary>
    [State]
    public float timeDelay = 0.5f;

    [State]
    public Routine? dustRoutine;

    /// <summary>Whether the unit raises dust at present.</summary>
    [State]
    public bool bDustOn;

    /// <summary>Whether the ground has no dust, as in the raid.</summary>
    private static bool IsClean => Tov_SceneController.InstanceOrNone is { sceneGameType: Tov_SceneGameType.Raid };

    /// <summary>
    /// Begins to raise dust now and then. A march does so until it ends. By the rules of the game a push does so too, and then the dust goes on until the end
    /// of the next march, even if the unit fights on the spot.
    /// </summary>
    public void DustOn()
    {
        if (!bDustOn && !IsClean)
        {
            bDustOn = true;
            dustRoutine = StartRoutine(CreateDust());
        }
    }

    public void DustOff()
    {
        if (bDustOn)
        {
            bDustOn = false;
            dustRoutine?.Stop();
        }
    }

    /// <summary>Raises one puff at the unit's feet.</summary>
    public void Puff()
    {
        if (dustTemplate != null && !IsClean)
        {
            Node dust = Tov_Utility.Instantiate(dustTemplate, Tov_Dust.Pool, parent: null);
            dust.Position = Node.Position + (Get<Tov_Soldier>()?.PictureShift ?? default);
        }
    }

    protected override void OnStarted()
    {
        dustTemplate ??= Tov_AssetLoader.Instance.GetObjectFromFile("effect", templateName);
        if (dustTemplate != null)
        {
            kObjectPool.Instance.CreatePooledObject(Tov_Dust.Pool, PoolSize, dustTemplate);
        }
    }

    /// <summary>Stops the dust. The routines of a unit that is switched off end, and with them the dust.</summary>
    protected override void OnDisabled() => bDustOn = false;

    private IEnumerator<Wait> CreateDust()
    {
        while (true)
        {
            timeDelay = Chance.Between(1.5f, 3);
            yield return Wait.Seconds(timeDelay);
            Puff();
        }
    }
}
