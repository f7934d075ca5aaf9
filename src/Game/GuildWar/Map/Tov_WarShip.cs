using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A ship on the sea.</summary>
public sealed class Tov_WarShip : Component
{
    /// <summary>The drawing orders of wrecks and of ships. Wrecks lie below all ships, so that their grey pictures can be drawn in one go.</summary>
    private const int WreckOrder = 8, ShipOrder = 10;

    /// <summary>The ship's pictures, by <see cref="MapSide"/>.</summary>
    public SpriteView[] ships = [];

    /// <summary>The sign of a ship that is being repaired, and the smoke over one that has lost some of its heroes.</summary>
    public Node repair, damage;

    /// <summary>Whether this is the player's own ship, whose direction is remembered.</summary>
    public bool myShip;

    [State]
    public MapSide curDirection;

    public void SetShipDirection(MapSide dir)
    {
        Face(dir);
        if (myShip)
        {
            Stage.Preferences.Set(PreferenceKey.ShipDirection, (int)dir);
        }
    }

    /// <summary>Turns the ship to the left or to the right, as it lay last. A ship at rest never points up or down.</summary>
    public void SetSavedDirection()
    {
        var saved = (MapSide)Stage.Preferences.GetInt(PreferenceKey.ShipDirection, (int)MapSide.Right);
        Face(saved == MapSide.Right ? MapSide.Right : MapSide.Left);
    }

    /// <summary>Shows whether the ship was sunk and is being repaired.</summary>
    public void ShipRepair(bool enable)
    {
        repair.SetActive(enable);
        foreach (SpriteView picture in ships)
        {
            picture.IsGrey = enable;
            picture.Order = enable ? WreckOrder : ShipOrder;
        }
    }

    /// <summary>Shows whether some of the ship's heroes have fallen. The smoke rises from the stern, so the ship must have its direction already.</summary>
    public void ShipDamage(bool enable)
    {
        damage.SetActive(enable);
        damage.LocalScale = new Vector2(curDirection == MapSide.Left ? -1 : 1, 1);
    }

    /// <summary>Lets the ship rock from a random moment of its clip, so that no two ships move alike.</summary>
    protected override void OnStarted() => Get<Animator>()?.Play("rock", Chance.Value);

    private void Face(MapSide dir)
    {
        curDirection = dir;
        foreach ((int side, SpriteView picture) in ships.Index())
        {
            picture.Node.SetActive(side == (int)dir);
        }
    }
}

/// <summary>A member's portrait that points at a ship. Reserved: no screen makes one.</summary>
public sealed class Tov_WarPointer : Component
{
    public Picture point, profile;
    public Node attack, die;

    public void Attack(bool enable) => attack.SetActive(enable);

    public void SetGray(bool enable) => point.IsGrey = profile.IsGrey = enable;

    public void Die(bool enable)
    {
        SetGray(enable);
        die.SetActive(enable);
    }

    protected override void OnCreated()
    {
        Attack(false);
        Die(false);
    }
}
