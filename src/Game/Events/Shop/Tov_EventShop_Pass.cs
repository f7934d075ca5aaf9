using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A pass: a free row of gifts, and a premium row for those who buy it. When it opens, it shows what was claimed before, and claims what has been reached since.
/// The server's answer then stamps the newest gift of each row.
/// </summary>
public abstract class Tov_EventShop_Pass : Tov_EventShopPage
{
    /// <summary>The places in <see cref="stamp"/>.</summary>
    private const int FreeRow = 0, PremiumRow = 1;

    public CellList steps;

    /// <summary>The stamp of the free row, and that of the premium row.</summary>
    public RubberStamp[] stamp = [];

    /// <summary>The padlock on the premium row's label. It shows until the pass is bought.</summary>
    public Node premiumLock;

    /// <summary>The numbers of free gifts and of premium gifts that show as claimed, and the number of steps reached.</summary>
    [State]
    public int curCount, premiumCount, todayCount;

    protected abstract List<PassReward.Param> Rewards { get; }

    /// <summary>The same three numbers by what the server said last.</summary>
    protected abstract (int Free, int Premium, int Reached) Progress { get; set; }

    /// <summary>Whether the player has bought the premium row, which is all that the page sells.</summary>
    private bool IsBought => Shop.GetNetShopData(goodsInfos[0].id)?.buy_cnt > 0;

    public override void Open()
    {
        base.Open();
        goodsInfos[0].actionBuy = BuyItem;
        Tov_EventShop_GoodsInfo.ShowAll(goodsInfos, shopItemData);
        (curCount, premiumCount, todayCount) = Progress;
        ShowSteps(curCount, premiumCount);
        steps.ScrollTo(Math.Max(0, todayCount - 1));
        if (curCount < todayCount)
        {
            RequestReward();
        }
    }

    public override void Close()
    {
        Array.ForEach(stamp, static each => each.Node.SetActive(false));
        base.Close();
    }

    /// <summary>Claims all gifts that wait, through <see cref="Claim"/>.</summary>
    public abstract void RequestReward();

    /// <summary>Shows the premium row after the pass was bought. The server has already sent its gifts for the steps that have been reached.</summary>
    /// <param name="count">Isn't used, since a pass is bought once only.</param>
    public void BuyItem(int count)
    {
        premiumCount = todayCount;
        ShowSteps(curCount, premiumCount);
    }

    public void SetStamp(Node pos, int index) => stamp[index].Press(pos);

    /// <summary>Stamps a gift, and celebrates it.</summary>
    /// <param name="passInfo">The gift.</param>
    /// <param name="index">The place of its row's stamp in <see cref="stamp"/>.</param>
    public IEnumerator<Wait> Stamp(Tov_PassItemDayInfo passInfo, int index)
    {
        yield return Wait.Seconds(RubberStamp.Delay);
        SetStamp(passInfo.reward.Node, index);
        yield return Wait.Seconds(RubberStamp.Delay);
        passInfo.SetMark();
        passInfo.GetItem();
    }

    protected abstract string StepName(int step);

    /// <summary>Claims all gifts that wait. If the server has sent them before and its answer was lost, they now show as claimed too.</summary>
    /// <param name="request">The pass's own request.</param>
    /// <param name="progress">Finds the numbers of <see cref="Progress"/> in the answer.</param>
    protected void Claim<TAnswer>(Tov_NetRequest<TAnswer> request, Func<TAnswer, (int Free, int Premium, int Reached)> progress)
        where TAnswer : class, new() => this.Ask(
            request,
            apply: answer => TakeProgress(progress(answer)),
            show: _ => ResultReward(),
            known: new()
            {
                [Tov_NetErrorCode.ALREADY_REWARD] = () =>
                {
                    TakeProgress((todayCount, IsBought ? todayCount : 0, todayCount));
                    ResultReward();
                },
            },
            quiet: true);

    private void TakeProgress((int Free, int Premium, int Reached) progress)
    {
        Progress = progress;
        Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
    }

    private void ResultReward()
    {
        eventShopWindow.eventShopUI.ShowMarks();
        Tov_MainUI.Instance.CheckNewMaile();
        if (bOpen)
        {
            StartRoutine(StampNewest());
        }
    }

    /// <summary>Shows everything that was claimed, and then stamps the newest gift of each row.</summary>
    private IEnumerator<Wait> StampNewest()
    {
        // A long list needs a second frame to make its cells.
        yield return Wait.Until(() => steps.Cells<PassColumn>().Count() == steps.Count);
        bool hasNewPremium = Progress.Premium > premiumCount;
        (curCount, premiumCount, todayCount) = Progress;

        // The newest gifts get their marks from the stamps, so they show as unclaimed at first.
        int premiumMarks = hasNewPremium ? premiumCount - 1 : premiumCount;
        ShowSteps(curCount - 1, premiumMarks);
        if (steps.Cells<PassColumn>().ElementAtOrDefault(curCount - 1) is { } column)
        {
            StartRoutine(Stamp(column.free, FreeRow));
            if (hasNewPremium)
            {
                StartRoutine(Stamp(column.premium, PremiumRow));
            }
        }
    }

    /// <summary>Shows all steps.</summary>
    /// <param name="free">How many free gifts have the mark of a claimed one, from the first step on.</param>
    /// <param name="premium">The same number for the premium row.</param>
    private void ShowSteps(int free, int premium)
    {
        premiumLock.SetActive(!IsBought);
        steps.Show(Rewards.Index(), (PassColumn column, (int Index, PassReward.Param Row) step) =>
        {
            bool isReached = step.Index < todayCount;
            column.title.Value = StepName(step.Row.step);
            column.newest.SetActive(step.Index == todayCount - 1);
            column.free.Show(step.Row.reward, step.Row.rewardCount, isClaimed: step.Index < free, isReached);
            column.premium.Show(step.Row.premium, step.Row.premiumCount, isClaimed: step.Index < premium, isReached && IsBought);
        });
    }
}
