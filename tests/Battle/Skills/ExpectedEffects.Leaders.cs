namespace Tests.Battle.Skills;

/// <summary>Each leader skill raises one number of those heroes of its side that it is for.</summary>
internal static partial class ExpectedEffects
{
    /// <summary>A hero who gets the buff, and one who doesn't. The first pair is for buffs that all heroes get.</summary>
    private static readonly (string Taker, string Other)[] Pairs =
    [
        ("", ""),
        ("nation=CHU", "nation=WEI"),
        ("nation=WEI", "nation=WU"),
        ("nation=WU", "nation=OTHER"),
        ("nation=OTHER", "nation=CHU"),
        ("gender=MALE", "gender=FEMALE"),
        ("gender=FEMALE", "gender=BOTH"),
    ];

    /// <summary>
    /// What a leader skill with the value 0.1 changes: the number, its value before and after, and the skills' ids in the order of <see cref="Pairs"/>.
    /// </summary>
    private static readonly (string Number, string From, string To, int[] Ids)[] Buffs =
    [
        ("attack", "100", "110", [1001, 1009, 1010, 1011, 1012, 1013, 1014]),
        ("defence", "0.2", "0.22", [1002, 1015, 1016, 1017, 1018, 1019, 1020]),
        ("health", "1000", "1100", [1003, 1021, 1022, 1023, 1024, 1025, 1026]),
        ("maxCool", "20", "18", [1004, 1027, 1028, 1029, 1030, 1031, 1032]),
        ("addSkillDamage", "0", "0.1", [1005, 1033, 1034, 1035, 1036, 1037, 1038]),
        ("evasion", "0.2", "0.22", [1006, 1039, 1040, 1041, 1042, 1043, 1044]),
        ("criticalChance", "0.2", "0.22", [1007, 1045, 1046, 1047, 1048, 1049, 1050]),
        ("agility", "1000", "900", [1008, 1051, 1052, 1053, 1054, 1055, 1056]),
    ];

    public static readonly Expected[] Leaders =
    [
        .. Buffs.SelectMany(static buff => buff.Ids.Zip(Pairs, (id, who) => new Expected(
            $"{id} raises {buff.Number} of {(who.Taker.Length == 0 ? "all heroes" : who.Taker)}",
            $"{id} 0.1",
            $"{Unit("friend", who.Taker)} {Unit("friend2", who.Other)} friend.{buff.Number}={buff.From} friend2.{buff.Number}={buff.From} mate.attack=100",
            "lead",
            $"friend.{buff.Number}={buff.To} friend2.{buff.Number}={(who.Other.Length == 0 ? buff.To : buff.From)} mate.attack=100"))),
        new("The same skill twice counts twice", "1001 0.1 1001 0.1", "friend.x=-1", "lead", "friend.attack=120"),
        new("An enemy leads the enemy", "by=foe 1001 0.1", "foe2.x=3", "lead:foe", "foe2.attack=110 me.attack=100"),

        // A hero has room for two leader skills, so each line tries two.
        .. SkillContent.LeadersWithoutEffect.Chunk(2).Select(static pair => new Expected(
            $"{pair[0]} and {pair[1]} only have a name",
            $"{pair[0]} 0.1 {pair[1]} 0.1",
            "friend.x=-1",
            "lead",
            "friend.attack=100 friend.health=1000")),
    ];

    private static string Unit(string name, string number) => number.Length == 0 ? $"{name}.x=-1" : $"{name}.{number}";
}
