namespace Hollin.TovRPG.Server;

/// <summary>The lanterns of the airship, which strengthen all heroes of their element.</summary>
[Stored("airship")]
internal sealed class Airship : IPlayerState
{
    /// <summary>The levels of the lanterns, counted from 1: fire, light, water, dark.</summary>
    public int[] lanterns = [1, 1, 1, 1];

    /// <summary>How often the player has put them all back to level 1.</summary>
    public int resets;

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        character.fire_point = lanterns[0];
        character.light_point = lanterns[1];
        character.water_point = lanterns[2];
        character.dark_point = lanterns[3];
        character.element_init_cnt = resets;
    }
}
