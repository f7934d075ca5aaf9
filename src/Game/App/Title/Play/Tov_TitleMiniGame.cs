using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A small game on the title screen: figures queue up, and the player sends each to the side on which it belongs. One round follows the other.
/// </summary>
public sealed class Tov_TitleMiniGame : Component
{
    /// <summary>The two sides: the values of <see cref="direction"/>, and of a figure's "gender", which is the side on which it belongs.</summary>
    public const int Right = 1, Left = 2;

    private const int HitScore = 100;

    /// <summary>Units of the screen in a second.</summary>
    private const float RunSpeed = 1500;

    // Game seconds.
    private const float FirstDelay = 0.5f, FailTime = 0.5f, PlusTime = 1, Breather = 1;

    public Sprite[] charSprite = [];

    /// <summary>The kinds of figures.</summary>
    public CharInfo[] charInfo = [];

    public Tov_CharacterPool pool;

    /// <summary>The queue, from its front.</summary>
    public Tov_MiniGameCharacter[] characters = [];

    public Node failEffect;
    public Text bestScoreText, scoreText, plusScoreText, remainTime;

    /// <summary>The place from which runners set off.</summary>
    public Node targetPos;

    /// <summary>The places at which they leave: on the right, and on the left.</summary>
    public Node[] outPos = [];

    /// <summary>The seconds that a game lasts.</summary>
    public float gameTime = 60;

    /// <summary>The runners on their way.</summary>
    [State]
    public List<Node> charObject = [];

    [State]
    public int bestScore, score;

    /// <summary>The seconds that are left.</summary>
    [State]
    public float curTime;

    /// <summary>The clock's time when the round began.</summary>
    [State]
    public float startTime;

    [State]
    public bool startGame;

    /// <summary>
    /// The side that the player has just chosen for the first figure, until the next frame judges it; 0 for none. By the rules of the game a choice between two
    /// rounds waits for the next one.
    /// </summary>
    [State]
    public int direction;

    // Of several presses in one frame the first one counts.
    public void OnRight() => direction = direction > 0 ? direction : Right;

    public void OnLeft() => direction = direction > 0 ? direction : Left;

    public void Open() => Node.SetActive(true);

    public void Close() => Node.SetActive(false);

    /// <summary>Each opening begins a new game. The best score lasts as long as the title.</summary>
    protected override void OnEnabled()
    {
        curTime = 0;
        startGame = false;
        direction = 0;
        Settle();
        failEffect.SetActive(false);
        plusScoreText.Node.SetActive(false);
        ShowTime("value_title_game_ready");
        Array.ForEach(characters, slot => slot.SetCharacter(AnyKind(), this));
        After(FirstDelay, Begin);
    }

    protected override void OnUpdate()
    {
        if (!startGame)
        {
            return;
        }

        if (direction == characters[0].gender)
        {
            Hit();
        }
        else if (direction > 0)
        {
            Flash(failEffect, FailTime);
        }

        direction = 0;
        curTime = Math.Max(0, gameTime - (Stage.Clock.Time - startTime));
        ShowTime("value_title_game_time");
        if (curTime == 0)
        {
            startGame = false;
            StartRoutine(End());
        }
    }

    private void Begin()
    {
        startTime = Stage.Clock.Time;
        startGame = true;
    }

    private void Hit()
    {
        score += HitScore;
        ShowScores();
        Flash(plusScoreText.Node, PlusTime);
        if (pool.GetObject(targetPos)?.Get<Tov_MiniGameCharacter>() is { } runner)
        {
            runner.SetCharacter(characters[0].charInfo, this);
            runner.SetDirection(this);
            charObject.Add(runner.Node);

            // The routine belongs to the runner, so it ends when a new round calls the runner back.
            runner.StartRoutine(Run(runner));
        }

        // The queue moves up by one.
        for (int i = 0; i < characters.Length; i++)
        {
            bool isLast = i == characters.Length - 1;
            CharInfo next = isLast ? AnyKind() : characters[i + 1].charInfo;
            characters[i].SetCharacter(next, this);
        }
    }

    private IEnumerator<Wait> Run(Tov_MiniGameCharacter runner)
    {
        // The runner is a child of targetPos, so its way counts from there.
        float exit = outPos[runner.gender - 1].LocalPosition.X - targetPos.LocalPosition.X;
        while (Math.Abs(runner.Node.LocalPosition.X) < Math.Abs(exit))
        {
            yield return Wait.Frame;
            runner.Node.LocalPosition += new Vector2(Math.Sign(exit) * RunSpeed * Stage.Clock.Delta, 0);
        }

        charObject.Remove(runner.Node);
        pool.AddObject(runner.Node);
    }

    private IEnumerator<Wait> End()
    {
        remainTime.Value = Tov_Language.STR("value_title_game_over");
        yield return Wait.Seconds(Breather);
        Settle();
        yield return Wait.Seconds(Breather);
        Begin();
    }

    /// <summary>Ends a round: calls the runners back, keeps the score if it is the best, and sets it to 0.</summary>
    private void Settle()
    {
        charObject.ForEach(pool.AddObject);
        charObject.Clear();
        bestScore = Math.Max(bestScore, score);
        score = 0;
        ShowScores();
    }

    /// <summary>Shows a mark for a moment. If it showed already, it is hidden when the time of the first flash is over.</summary>
    private void Flash(Node mark, float seconds)
    {
        // Showing it anew lets its clip begin again.
        mark.SetActive(false);
        mark.SetActive(true);
        After(seconds, () => mark.SetActive(false));
    }

    private CharInfo AnyKind() => charInfo[Stage.Random.Next(charInfo.Length)];

    private void ShowScores()
    {
        bestScoreText.Value = Format.Number(bestScore);
        scoreText.Value = Format.Number(score);
    }

    private void ShowTime(string key) => remainTime.Value = Tov_Language.STR(key, curTime.ToString("00.00", CultureInfo.InvariantCulture));

    /// <summary>A kind of figure.</summary>
    [Record]
    public sealed class CharInfo
    {
        /// <summary>
        /// The figure's pictures by their places in <see cref="charSprite"/>. The second one, for a figure that has been chosen, is reserved: nothing shows it.
        /// </summary>
        public int charId, selectId;

        /// <summary>The side on which the figure belongs: <see cref="Right"/> or <see cref="Left"/>.</summary>
        public int gender;
    }
}
