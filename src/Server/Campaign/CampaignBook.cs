namespace Hollin.TovRPG.Server;

/// <summary>How far the player has come in the campaign.</summary>
[Stored("campaign")]
internal sealed class CampaignBook : IPlayerState
{
    /// <summary>The best number of stars of each won stage, in the order of the stages.</summary>
    public List<int> stars = [];

    /// <summary>The stage that was played last, counted from 1, or 0 for none.</summary>
    public int last;

    /// <summary>The number of star boxes that were opened.</summary>
    public int boxes;

    public int Won => stars.Count;

    public int AllStars => stars.Sum();

    /// <summary>The number of stars that the next box needs.</summary>
    public int NextBox => (boxes + 1) * StarBox.Stars;

    public bool IsBoxReady => AllStars >= NextBox;

    /// <summary>The row of a stage. The request is refused if the player hasn't come that far.</summary>
    public ScenarioData.Param RequireOpen(int stage, Call call)
    {
        bool isReached = stage >= 1 && stage <= Won + 1;

        // The look-up counts chapters and stages from 0. For the stage it also takes the place in the whole campaign.
        int index = stage - 1;
        return isReached && call.Data.GetScenarioData(index / Tov_Data.StagesInChapter, index) is { } row
            ? row
            : throw Refusal.NotPossible($"stage {stage} is not open");
    }

    /// <summary>Notes a victory. Returns true for the first one on its stage.</summary>
    public bool Win(int stage, int gained)
    {
        if (stage <= Won)
        {
            stars[stage - 1] = Math.Max(stars[stage - 1], gained);
            return false;
        }

        stars.Add(gained);
        return true;
    }

    /// <summary>Opens the next star box, and returns the number of gems in it.</summary>
    public int OpenBox(Call call)
    {
        if (!IsBoxReady)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"{AllStars} stars, {NextBox} wanted");
        }

        boxes++;
        call.Get<Bag>().Add(Tov_Property.Gem, StarBox.Gems);
        return StarBox.Gems;
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) =>
        answer.LastStageTid = Won;
}
