using ContentBuilder.Building;
using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>Makes all pieces and icons of the kit, under their own names, for the package "interface".</summary>
public sealed class PieceStep : IStep
{
    private const string Package = "interface";

    public string Name => "interface";

    public IEnumerable<string> Inputs => InterfaceKit.Inputs;

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        Parallel.ForEach(kit.Pieces.Names, piece =>
        {
            // A piece has a sprite for each of its states, such as "button-accept" and "button-accept-pressed".
            foreach (SpriteSource sprite in kit.Pieces.Make(piece, name: piece))
            {
                output.Add(Package, sprite);
            }
        });
        Parallel.ForEach(kit.IconNames, icon =>
        {
            int size = InterfaceKit.Pixels(kit.Icons.UsualSize(icon));
            output.Add(Package, new SpriteSource(icon, kit.Icons.Make(icon, size)));
        });

        // The plain ground behind what a frame holds.
        foreach ((string frame, SKColor colour) in kit.Pieces.Backs)
        {
            output.Add(Package, Plain($"{frame}-back", colour));
        }

        // For plain areas of any colour.
        output.Add(Package, Plain("white", SKColors.White));
    }

    /// <summary>A small square of one colour, which can be stretched over any area.</summary>
    private static SpriteSource Plain(string name, SKColor colour) => new(name, Pictures.Paint(6, 6, canvas => canvas.Clear(colour)));
}
