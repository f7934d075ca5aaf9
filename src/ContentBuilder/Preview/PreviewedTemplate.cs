using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Stagecraft;

namespace ContentBuilder.Preview;

/// <summary>
/// One template in a picture. "hero/1001:2:-1.5=attack1@0.3" is hero 1001 at the place 2, -1.5, in the state "attack1" after 0.3 seconds. Place, state and
/// seconds may be left out. "~" before it all puts it on the enemy's side.
/// </summary>
internal sealed partial record PreviewedTemplate(string Package, string Template, Vector2 At, bool IsEnemy, string State, float Time)
{
    public static PreviewedTemplate Parse(string text)
    {
        Match match = Pattern().Match(text);
        if (!match.Success)
        {
            throw new FormatException($"'{text}' is not written as package/template:x:y=state@seconds.");
        }

        float Number(string group) => match.Groups[group].Success ? float.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture) : 0;
        return new PreviewedTemplate(
            match.Groups["package"].Value,
            match.Groups["template"].Value,
            new Vector2(Number("x"), Number("y")),
            match.Groups["enemy"].Length > 0,
            match.Groups["state"].Value,
            Number("time"));
    }

    /// <summary>Puts the template on a stage. Returns null and says so if there is none of that name.</summary>
    public Node? PutOn(Stage stage)
    {
        if (stage.Packages.Open(Package)?.Get<Node>(Template) is not { } template)
        {
            Console.Error.WriteLine($"There is no template {Package}/{Template}.");
            return null;
        }

        Node node = stage.Copy(template);
        node.Position = At;
        if (IsEnemy)
        {
            node.Layer = (int)Hollin.TovRPG.Tov_SideLayer.Enemy;
            node.LocalRotation = new Vector3(0, 180, 0);
        }

        return node;
    }

    /// <summary>Shows the moment that was asked for.</summary>
    public void Pose(Node node)
    {
        foreach (Animator animator in node.GetAllBelow<Animator>())
        {
            // The first call begins the state, since its length is known only then. The second one goes to the moment, which is a part of that length.
            animator.Play(State.Length > 0 ? State : animator.State);
            animator.Play(animator.State, animator.StateLength > 0 ? Time / animator.StateLength : 0);
        }

        // Units are drawn by height, as their own sorting does in a battle. They are known by this component, which every unit's figure has.
        if (node.GetBelow<Hollin.TovRPG.EnemyLook>() != null)
        {
            foreach (SpriteView view in node.GetAllBelow<SpriteView>())
            {
                view.Order -= (int)MathF.Round(node.Position.Y * Hollin.TovRPG.DepthSorting.OneUnit);
            }
        }
    }

    [GeneratedRegex(@"^(?<enemy>~?)(?<package>[\w-]+)/(?<template>[\w-]+)(:(?<x>[-.\d]+):(?<y>[-.\d]+))?(=(?<state>\w+))?(@(?<time>[.\d]+))?$")]
    private static partial Regex Pattern();
}
