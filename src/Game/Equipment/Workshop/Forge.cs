using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The anvil on which pieces are crafted and upgraded. Its template is <c>menuui/forge</c>.</summary>
public sealed class Forge : Component
{
    /// <summary>The seconds that the three blows take, as long as the clip "hammer" of <c>menuui/forge</c>.</summary>
    private const float HammerTime = 0.9f;

    private Routine? work;

    /// <summary>Whether the forge is at work, from the first blow until the server has answered.</summary>
    public bool IsBusy => work is { IsDone: false };

    /// <summary>Hammers, and then asks the server. A forge that is hidden before the last blow asks nothing.</summary>
    public void Work(Func<Wait> ask)
    {
        work = StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            Animator hammer = Get<Animator>()!;
            Tov_SoundManager.Play(SoundId.Forge);
            hammer.SetFlag("Run", true);
            yield return Wait.Seconds(HammerTime);
            hammer.SetFlag("Run", false);
            yield return ask();
        }
    }

    protected override void OnDisabled() => Get<Animator>()!.SetFlag("Run", false);
}

/// <summary>Receives what the hammer's clip raises.</summary>
public sealed class Tov_BlacksmithAnimEvent : Component
{
    public void PlaySound() => Tov_SoundManager.Play(SoundId.Anvil);
}
