namespace Hollin.TovRPG;

public sealed class Tov_StateMove_Lobby : kState
{
    public Tov_StateMove_Lobby() => stateName = "move";

    public override void SetAction() => AddAction(new Tov_Action_Move_Lobby { point = ((Tov_Fsm_Lobby)fsm).point });
}

public sealed class Tov_StateAction : kState
{
    public Tov_StateAction() => stateName = "action";

    public override void SetAction() => AddAction(new Tov_Action_LobbyAction());
}
