namespace Hollin.TovRPG;

/// <summary>The elements in the order of the airship's levels. Players know them as Ember, Dawn, Tide and Dusk.</summary>
public enum Tov_Element
{
    FIRE,
    LIGHT,
    WATER,
    DARK,
}
