using Stagecraft;

namespace Hollin.TovRPG;

// A land that goes with the army: sky and trees follow the camera, and pieces of ground are laid in front of the army again and again. All maps
// of the game switch that off, by cameraMove and mapLoad.
public sealed partial class Tov_Map_Background
{
    /// <summary>The numbers with which the triggers at the ends of the ground tell where the army is.</summary>
    private const int AtLeftEnd = 1, AtRightEnd = 2;

    public Node? skyLayer;
    public Node? treeLayer;

    /// <summary>Whether the layers follow the camera.</summary>
    public bool cameraMove = true;

    // The widths of the layers, in world units. The sky moves with the camera, so nothing uses its width.
    public float skyLayerMax;
    public float treeLayerMax;
    public float mapLayerMax;

    /// <summary>Whether the pieces are set up at the start, with their wares and their triggers. <see cref="Reset"/> does it in any case.</summary>
    public bool mapLoad = true;

    /// <summary>The pieces of ground, from left to right.</summary>
    public List<Tov_Ground> grounds = [];

    [State]
    public Node? camController;

    /// <summary>The x of the sky at the beginning.</summary>
    [State]
    public float initSkyPosX;

    /// <summary>The x of the trees at the beginning.</summary>
    [State]
    public float initTreePosX;

    /// <summary>The part of the camera's way by which the trees stay behind.</summary>
    [State]
    public float treeMoveRatio;

    /// <summary>
    /// The place in <see cref="grounds"/> of the piece at the right end. <see cref="LoadMap"/> sets it. Before that it fits a land of three pieces.
    /// </summary>
    [State]
    public int lastGround = 2;

    /// <summary>The place in <see cref="grounds"/> of the piece at the left end.</summary>
    [State]
    public int firstGound;

    private Tov_Ground First => grounds[firstGound];

    private Tov_Ground Last => grounds[lastGround];

    /// <summary>When the army has come to an end of the ground, moves the piece at the other end there.</summary>
    /// <param name="param">The end where the army is: <see cref="AtLeftEnd"/> or <see cref="AtRightEnd"/>. Other numbers do nothing.</param>
    public void NextMapLoad(int param)
    {
        if (grounds.Count < 2 || param is not (AtLeftEnd or AtRightEnd))
        {
            return;
        }

        First.Left?.Active(false);
        Last.Right?.Active(false);
        if (param == AtRightEnd)
        {
            MoveToRight();
            Last.ReloadWare();
        }
        else
        {
            MoveToLeft();
            First.ReloadWare();
        }

        OpenEnds();
    }

    /// <summary>Puts all pieces back to where they were at the beginning, with new wares.</summary>
    public void Reset()
    {
        foreach (Tov_Ground ground in grounds)
        {
            ground.Reset();
        }

        LoadMap();
    }

    protected override void OnStarted()
    {
        camController = Stage.Find<Tov_CameraControl>()?.Node;
        treeMoveRatio = mapLayerMax == 0 ? 0 : treeLayerMax / mapLayerMax;
        initSkyPosX = skyLayer?.Position.X ?? 0;
        initTreePosX = treeLayer?.Position.X ?? 0;
        if (mapLoad)
        {
            LoadMap();
        }
    }

    /// <summary>Moves the layers after the camera. The sky stands still on the screen, and the trees move more slowly than the ground.</summary>
    protected override void OnLateUpdate()
    {
        if (!cameraMove || !camController.Exists())
        {
            return;
        }

        float x = camController.Position.X;
        MoveTo(skyLayer, x + initSkyPosX);
        MoveTo(treeLayer, x + initTreePosX - (x * treeMoveRatio));
    }

    private static void MoveTo(Node? part, float x)
    {
        part?.Position = part.Position with { X = x };
    }

    private void LoadMap()
    {
        for (int i = 0; i < grounds.Count; i++)
        {
            grounds[i].LoadWare();
            grounds[i].indexNumber = i;
            grounds[i].Left?.Active(false);
            grounds[i].Right?.Active(false);
        }

        firstGound = 0;
        lastGround = grounds.Count - 1;
        if (grounds.Count > 0)
        {
            OpenEnds();
        }
    }

    /// <summary>Moves the piece at the left end to the right end.</summary>
    private void MoveToRight()
    {
        MoveTo(First.Node, Last.RightEnd);
        lastGround = firstGound;
        firstGound = Next(firstGound, step: 1);
    }

    /// <summary>Moves the piece at the right end to the left end.</summary>
    private void MoveToLeft()
    {
        MoveTo(Last.Node, First.LeftEnd - (Last.RightEnd - Last.LeftEnd));
        firstGound = lastGround;
        lastGround = Next(lastGround, step: -1);
    }

    /// <summary>Switches on the triggers at the two ends of the whole ground, which tell when the army arrives there.</summary>
    private void OpenEnds()
    {
        First.Left?.Active(true);
        Last.Right?.Active(true);
    }

    /// <summary>The piece so many steps to the right of another one. The pieces form a ring, since they are moved from one end to the other.</summary>
    private int Next(int piece, int step) => (piece + step + grounds.Count) % grounds.Count;

    // The rest is reserved: nothing uses it.

    public Node? mapLayer;

    /// <summary>Tints the whole land.</summary>
    public void ChangeColor(Colour color) => Get<Tov_SpriteColor>()?.SetSpriteColor(color);

    /// <summary>Moves pieces to the right end until the second one from the left has arrived there.</summary>
    public void GroundBossKill()
    {
        int wanted = Next(firstGound, step: 1);
        for (int i = 0; i < grounds.Count && lastGround != wanted; i++)
        {
            MoveToRight();
        }
    }
}
