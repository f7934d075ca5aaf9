using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Moves what shows of a unit a little to the side or up, where it would cover others. The unit itself stays where it is.
public sealed partial class Tov_UnitUIManager
{
    /// <summary>How far the gauges stand from their usual place above the head, in world units.</summary>
    internal Vector2 GaugeShift { get; private set; }

    /// <summary>How far the unit's picture stands beside its true place, in world units.</summary>
    internal float FigureShift { get; private set; }

    /// <summary><see cref="FigureShift"/> as the unit's own children see it, which are turned and enlarged with the unit.</summary>
    private float localFigureShift;

    /// <summary>
    /// Moves the unit's picture to the side, with its shadow, its gauges and the signs on its body. The unit stays where it is. A picture at its true
    /// place is left alone, since the clip of a skill may move it.
    /// </summary>
    internal void ShiftFigure(float shift)
    {
        if ((shift == 0 && FigureShift == 0) || Get<Tov_Soldier>()?.Model.Figure is not { Parent: { } model } figure)
        {
            return;
        }

        FigureShift = shift;
        Vector2 place = Node.Position + new Vector2(shift, 0);
        float before = localFigureShift;
        localFigureShift = Node.ToLocal(place).X;
        figure.LocalPosition = figure.LocalPosition with { X = model.ToLocal(place).X };
        foreach (Node sign in conditionUIs.Values)
        {
            if (sign.Parent == Node)
            {
                sign.LocalPosition += new Vector2(localFigureShift - before, 0);
            }
        }
    }

    /// <summary>Moves the gauges, and the signs above them as far up.</summary>
    internal void ShiftGauges(Vector2 shift)
    {
        bool isMoved = shift != Vector2.Zero || GaugeShift != Vector2.Zero;
        GaugeShift = shift;
        if (!isMoved || posObject == null || !inGameUi.Exists())
        {
            return;
        }

        inGameUi.Node.Position = posObject.Position + shift;
        foreach (Node sign in conditionUIs.Values)
        {
            if (sign.Parent == posObject)
            {
                sign.Position = sign.Position with { Y = posObject.Position.Y + shift.Y };
            }
        }
    }
}
