namespace Hollin.TovRPG.DevScenes;

/// <summary>A sample enumeration, for <see cref="PlayerInfo"/>. It means nothing to the game.</summary>
public enum CharacterType
{
    Oger = 10,
    Human = 20,
    Orc = 30,
    Elf = 40,
}

/// <summary>A sample record with an enumeration, for the inspector's panel.</summary>
public sealed class PlayerInfo
{
    public string Name = "";
    public int Age;
    public CharacterType Race;
}

/// <summary>A sample record with nothing but a number and a text, for the inspector's panel.</summary>
public sealed class MyClass
{
    public int i;
    public string str = "";
}
