using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The puppets on the title's stage. They come with the downloaded content: each child is named after the look that takes its place.</summary>
public sealed class TitleCast : Component
{
    private const float Between = 0.18f;
    private const float LongestRest = 5;

    private readonly List<Animator> puppets = [];

    public void Enter()
    {
        if (puppets.Count == 0)
        {
            StartRoutine(Play());
        }
    }

    private IEnumerator<Wait> Play()
    {
        foreach (Node place in Node.Children.ToArray())
        {
            Node? puppet = Tov_AssetLoader.Instance.InstantiateFromFile("units", $"look-{place.Name}", place);
            if (puppet?.Get<Animator>() is { } animator)
            {
                puppet.Get<DepthSorting>()?.Sort();
                animator.Play("recruit");
                puppets.Add(animator);
                yield return Wait.Seconds(Between);
            }
        }

        while (puppets.Count > 0)
        {
            yield return Wait.Seconds(1 + (Stage.Random.NextSingle() * LongestRest));
            puppets[Stage.Random.Next(puppets.Count)].SetTrigger("idle2");
        }
    }
}
