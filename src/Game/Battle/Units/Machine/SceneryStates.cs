/*
 * Three states that name themselves in their constructors and leave all behaviour to the one
 * action that SetAction adds.
 */
namespace Hollin.TovRPG;

public sealed class Tov_StateMove_Lobby : kState
{
    public Tov_StateMove_Lobby() => stateName = "move";

    /// <summary>
    /// The cast fails in any machine but a Tov_Fsm_Lobby.
    /// </summary>
    public override void SetAction() => AddAction(new Tov_Action_Move_Lobby { point = ((Tov_Fsm_Lobby)fsm).point });
}

public sealed class Tov_StateAction : kState
{
    public Tov_StateAction() => stateName = "action";

    public override void SetAction() => AddAction(new Tov_Action_LobbyAction());
}

public sealed class Tov_State_Intro : kState
{
    /// <summary>The number of lines in the dialogue.</summary>
    public int maxActionStep = 5;

    public Tov_State_Intro() => stateName = "Intro";

    /// <summary>
    /// The number is copied here, so later changes to the field don't reach this action.
    /// </summary>
    public override void SetAction() => AddAction(new Tov_Action_Dialog { maxActionStep = maxActionStep });
}
