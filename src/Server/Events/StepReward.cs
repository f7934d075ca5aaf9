namespace Hollin.TovRPG.Server;

/// <summary>How the reward of an event's step stands, as clients know it.</summary>
internal enum StepReward
{
    NotReached = -1,
    Waiting = 0,
    Taken = 1,
}

internal static class StepRewards
{
    public static StepReward Of(bool isTaken, bool isReached)
    {
        if (isTaken)
        {
            return StepReward.Taken;
        }

        return isReached ? StepReward.Waiting : StepReward.NotReached;
    }
}
