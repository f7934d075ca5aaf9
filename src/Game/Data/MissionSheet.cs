namespace Hollin.TovRPG;

/// <summary>
/// The lists of missions, as the sheets of <see cref="MissionData"/> are numbered. Requests number the same lists from 1, by <see cref="MissionType"/>.
/// </summary>
public static class MissionSheet
{
    public const int Daily = 0;
    public const int Weekly = 1;
    public const int Continuing = 2;
    public const int Guide = 3;
}
