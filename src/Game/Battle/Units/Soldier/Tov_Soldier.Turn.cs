using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What a unit does in each frame, how it stands on the field, and how fast it is.
public partial class Tov_Soldier
{
    private UnitModel? model;

    /// <summary>The part of the model that leans and spins.</summary>
    public Node? Torso => Model.Torso;

    /// <summary>What shows over the unit and on it.</summary>
    public Tov_UnitUIManager? UnitUIManager { get; private set; }

    /// <summary>The parts of the present model. A skill may change the model.</summary>
    internal UnitModel Model
    {
        get
        {
            if (model == null || model.Animator != anim)
            {
                model = new UnitModel(this);
            }

            return model;
        }
    }

    /// <summary>
    /// How far the unit's picture stands beside its true place; see <see cref="FigureSpacing"/>. Effects that show on the unit go there with it. The
    /// fight takes no notice of it.
    /// </summary>
    internal Vector2 PictureShift => new(UnitUIManager?.FigureShift ?? 0, 0);

    /// <summary>Whether a hit has thrown the unit into the air.</summary>
    internal bool IsThrown => isJump || isCriticalBack;

    /// <summary>Whether a push has set the unit sliding over the ground.</summary>
    internal bool IsSliding => knockbackPos != Vector2.Zero;

    /// <summary>Where the unit stands or, while a push lets it slide, will come to rest.</summary>
    internal Vector2 PlaceAfterPush => IsSliding ? knockbackPos : Node.Position;

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Whether the unit fights the player, whose bodies have this tag.</summary>
    private bool IsFoe => targetLayer == BodyTags.Player;

    /// <summary>
    /// Brings the unit's time, its look and its buffs up to date in each frame, except while it can't act or flees. Its state machine decides what it
    /// does.
    /// </summary>
    public virtual void Run()
    {
        if (!Node.IsActive || isDead || isEscapeRun || conditionManager.IsStiff())
        {
            return;
        }

        timer += Stage.Clock.Delta;
        bool hasGreetedPlayer = isEnemyBubbleIn;
        if (!hasGreetedPlayer && !inAttack && targetObject.Exists())
        {
            CheckEnemyHeroInBubble();
        }

        Model.Sorting?.Sort();
        hpUI?.Sorting?.Sort();
        CheckBuffTime();

        // A unit out of view may get a mark at the screen's edge.
        NaviArrow();
    }

    /// <summary>The unit's full health.</summary>
    public float MaxHp() => originalStatus.health;

    public void SetFsmState(string state) => sfsm.SetCurState(state);

    /// <summary>Multiplies the speed at which the unit walks, and that of its animation, by a factor for some seconds.</summary>
    public void SetSpeedChange(float seconds, float factor) => StartRoutine(SpeedChange(seconds, factor));

    /// <summary>The strength of a push, which varies by chance by up to a fifth, but never by more than 2.</summary>
    public float GetRandomValue(float value)
    {
        float most = Math.Min(value / 5, 2);
        return value + Chance.Between(-most, most);
    }

    private IEnumerator<Wait> SpeedChange(float seconds, float factor)
    {
        var pace = new Pace(Speed: factor, Agility: 1, Animation: factor);
        conditionManager.Pace.Begin(pace);
        yield return Wait.Seconds(seconds);
        conditionManager.Pace.End(pace);
    }
}
