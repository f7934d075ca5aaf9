using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The arena's squad and its soldiers at a glance, on a stage.</summary>
public sealed class Tov_PvpFormationUI : Component
{
    /// <summary>A new soldier walks in from the left. The length of the way is in world units, its time in seconds.</summary>
    private const float WalkLength = 1.6f, WalkTime = 0.9f;

    public Tov_SlotUI[] heroSlot = [];
    public Text swordCount, rangerCount, spearCount;

    /// <summary>The places of the soldiers of each kind.</summary>
    public Node[] swordPlaces = [], spearPlaces = [], rangerPlaces = [];

    /// <summary>The number of heroes in the squad. Reserved: nothing reads it.</summary>
    public int equipCount => PlayerSquad.Arena.Heroes.Count(static hero => hero != null);

    /// <summary>Whether the soldiers have been shown once. From then on a new one walks in.</summary>
    private bool isFilled;

    public void SetFormationInfo()
    {
        int[] soldiers = Tov_UserInfo.Instance.PvpManager.pvpInfo.soldierCount;
        swordCount.Value = Format.Count(soldiers[Tov_PvpInfo.Swordsmen]);
        spearCount.Value = Format.Count(soldiers[Tov_PvpInfo.Spearmen]);
        rangerCount.Value = Format.Count(soldiers[Tov_PvpInfo.Archers]);
        ShowSoldiers(Tov_PvpInfo.Swordsmen, swordPlaces, soldiers);
        ShowSoldiers(Tov_PvpInfo.Spearmen, spearPlaces, soldiers);
        ShowSoldiers(Tov_PvpInfo.Archers, rangerPlaces, soldiers);
        isFilled = true;
        foreach ((Tov_SlotUI slot, Tov_InvenHeroData? hero) in heroSlot.Zip(PlayerSquad.Arena.Heroes))
        {
            slot.SetSlot(hero, sound: false);

            // A filled slot is highlighted for an editor, but here nothing can be chosen.
            slot.SelectSlot(on: false);
        }
    }

    /// <summary>Takes the mark of the selected slot away. Reserved: nothing calls it.</summary>
    public void Reset() => Array.ForEach(heroSlot, static slot => slot.select?.SetActive(false));

    /// <summary>Puts a soldier who is still walking in to its place, so that it stands there when the page opens again.</summary>
    protected override void OnDisabled()
    {
        foreach (Node soldier in swordPlaces.Concat(spearPlaces).Concat(rangerPlaces).SelectMany(static place => place.Children))
        {
            Halt(soldier);
        }
    }

    /// <summary>Puts a soldier in its place, and lets it stand there.</summary>
    private static void Halt(Node soldier)
    {
        soldier.GetBelow<Animator>()?.SetFlag("walk", false);

        // This also moves the soldier to the middle of its place.
        HeroPortrait.Pose(soldier, "idle");
    }

    /// <summary>Brings as many soldiers of a kind as there should be, and removes those that are too many.</summary>
    private void ShowSoldiers(int kind, Node[] places, int[] counts)
    {
        foreach ((int i, Node place) in places.Index())
        {
            if (i >= counts[kind])
            {
                Array.ForEach([.. place.Children], static soldier => soldier.Destroy());
            }
            else if (place.Children.Count == 0)
            {
                AddSoldier(kind, place);
            }
        }
    }

    private void AddSoldier(int kind, Node place)
    {
        // All levels of a kind are the same unit.
        if (Tov_Data.Instance.GetSoldierUpData(level: 0, kind)?.UnitId is not { } id)
        {
            return;
        }

        Node? soldier = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{id}", place);
        if (soldier == null)
        {
            return;
        }

        HeroPortrait.Pose(soldier, "idle");
        if (isFilled && Node.IsActive)
        {
            StartRoutine(WalkIn(soldier));
        }
    }

    private IEnumerator<Wait> WalkIn(Node soldier)
    {
        HeroPortrait.Pose(soldier, "walk");
        for (float time = 0; time < WalkTime && soldier.Exists(); time += Stage.Clock.Delta)
        {
            soldier.LocalPosition = new Vector2(-WalkLength * (1 - (time / WalkTime)), 0);
            yield return Wait.Frame;
        }

        if (soldier.Exists())
        {
            Halt(soldier);
        }
    }
}
