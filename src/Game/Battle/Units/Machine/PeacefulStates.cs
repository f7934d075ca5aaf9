namespace Hollin.TovRPG;

// States of units that don't fight.

/// <summary>A unit of the town walks to the other end of its way.</summary>
public sealed class Tov_StateMove_Lobby : kState
{
    public Tov_StateMove_Lobby() => stateName = "move";

    public override void SetAction() => AddAction(new Tov_Action_Move_Lobby { point = ((Tov_Fsm_Lobby)fsm).point });
}

/// <summary>A unit of the town stops for a moment.</summary>
public sealed class Tov_StateAction : kState
{
    public Tov_StateAction() => stateName = "action";

    public override void SetAction() => AddAction(new Tov_Action_LobbyAction());
}

/// <summary>The only state of <see cref="Tov_Fsm_Story"/>, which nothing uses. It lasts until the player has closed all lines of the dialogue.</summary>
public sealed class Tov_State_Intro : kState
{
    /// <summary>The number of lines in the dialogue. Code that uses the state for a longer or shorter dialogue must set it.</summary>
    public int maxActionStep = 5;

    public Tov_State_Intro() => stateName = "Intro";

    public override void SetAction() => AddAction(new Tov_Action_Dialog { maxActionStep = maxActionStep });
}
