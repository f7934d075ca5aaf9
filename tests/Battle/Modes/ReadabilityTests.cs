using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

/// <summary>Whether a player can see what happens in a battle, and presses what was meant.</summary>
public class ReadabilityTests
{
    /// <summary>Two heroes cover each other if their feet are nearer than this, across the floor and in its depth. In world units.</summary>
    private static readonly Vector2 Figure = new(0.6f, 0.8f);

    /// <summary>What a player would complain about. The number says that less than one look in so many may show it.</summary>
    private static readonly Fault[] Faults =
    [
        new("heroes in a heap", 50, static _ => AnyOverlap(LivingHeroes().Select(static hero => Box.Around(hero.UnitUIManager!.shadow!.Position, Figure)))),
        new("a gauge across a neighbour's face", 25, static _ => LivingHeroes().Any(HasGaugeAcrossFace)),
        new("numbers in a pile", 25, static battle => AnyOverlap(Numbers(battle))),
        new("a hero out of view", 25, static _ =>
            LivingHeroes().Any(static hero => Tov_UnitManager.Instance.View.ToPart(hero.Node.Position).X is < 0.02f or > 0.98f)),
        new("somebody behind the panels", 50, static _ => Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy)
            .Any(static enemy => enemy.UnitUIManager!.posObject!.Position.Y > Tov_UnitManager.Instance.View.Ceiling)),
        new("half a number at the edge", 50, static battle => Numbers(battle).Any(IsCut)),
        new("a gauge behind its hero", Fault.Never, static _ =>
            LivingHeroes().Concat(Tov_UnitManager.Instance.Heroes(Tov_SideLayer.Enemy)).Any(StandsBeforeItsGauge)),

        // Only a skill that is cast by hand darkens the field, and in these battles all heroes cast by themselves.
        new("a dark field", Fault.Never, static battle => battle.Conductor.sceneMap!.background!.Get<LandShade>()!.Tint.R < 0.75f),
    ];

    /// <summary>Each stage is fought with a squad that can win it.</summary>
    [Theory]
    [InlineData(1, 1, 0, Label = "the first stage")]
    [InlineData(24, 30, 1, Label = "the end of the third chapter")]
    [InlineData(120, 160, 4, Label = "the last stage")]
    public void Heroes_stand_apart_and_in_view_labels_are_free_and_the_field_stays_lit(int stage, int level, int grade)
    {
        using var battle = new RunningBattle(new BattleTrial { Stage = stage, Level = level, Grade = grade });

        // The battle is looked at ten times a second until it is decided, or for a minute and a half.
        const int FewestLooks = 150, MostLooks = 900;
        int looks = 0;
        var seen = new List<Fault>();
        for (; looks < MostLooks && !battle.Conductor.bWillEnd; looks++)
        {
            battle.Stage.RunSeconds(0.1f);
            seen.AddRange(Faults.Where(fault => fault.IsSeen(battle)));
        }

        Assert.True(looks > FewestLooks, "The battle was too short to tell.");
        Assert.All(Faults, fault =>
        {
            int times = seen.Count(other => other == fault);
            Assert.True(times == 0 || times < looks / fault.OneIn, $"{times} of {looks} looks show {fault.Name}.");
        });
    }

    [Fact]
    public void Where_pictures_and_labels_stand_changes_nothing_in_the_fight()
    {
        Assert.Equal(Fight(arranged: false), Fight(arranged: true));

        static float[] Fight(bool arranged)
        {
            using var battle = new RunningBattle(new BattleTrial { Stage = 90, Level = 130, Grade = 3 });
            battle.Screen.uiPosition!.Get<OverheadLayout>()!.IsOn = arranged;
            battle.Stage.RunSeconds(30);
            Tov_UnitManager units = Tov_UnitManager.Instance;
            return [.. units.GetUnits(Tov_SideLayer.Player).Concat(units.GetUnits(Tov_SideLayer.Enemy)).Select(static unit => unit.status.health)];
        }
    }

    [Fact]
    public void A_skill_leaves_its_targets_lit_and_gives_light_and_camera_back_even_when_it_is_cut_short()
    {
        using var battle = new RunningBattle();
        Tov_UnitManager units = Tov_UnitManager.Instance;
        battle.RunUntil(() => units.GetActiveUnitCount(Tov_SideLayer.Enemy) > 0);
        LandShade land = battle.Conductor.sceneMap!.background!.Get<LandShade>()!;
        Tov_CameraControl camera = battle.Conductor.camControl!;
        Tov_Soldier_Hero caster = battle.Screen.heroSlots[1].hero!;
        battle.RunUntil(() => caster.sfsm.curStateName != "Hit");
        units.skillCastManager.PushSkill(caster, player: true);
        battle.RunUntil(() => land.Tint.R < 0.6f);
        Assert.True(camera.isZooming);
        Assert.All(units.GetUnits(Tov_SideLayer.Enemy), static enemy => Assert.Equal(Colour.White, enemy.anim.Get<Tov_SpriteColor>()!.GetSpriteColor()));

        // A hit ends a skill like this: its clip stops, and raises no more events.
        caster.SkillEnd();
        battle.Stage.RunSeconds(3);
        Assert.Equal((1, false), (land.Tint.R, camera.isZooming));
    }

    [Fact]
    public void Whatever_befalls_a_hero_the_disc_under_it_tells_its_side()
    {
        using var battle = new RunningBattle();
        Tov_Soldier_Hero hero = battle.Screen.heroSlots[0].hero!;
        SpriteView disc = hero.UnitUIManager!.selectCircle!.Get<SpriteView>()!;
        foreach (Tov_Condition condition in Enum.GetValues<Tov_Condition>())
        {
            hero.conditionManager.AddCondition(condition, 0);
            battle.Stage.RunFrame();
            Assert.True(disc.Node.IsActive && !disc.IsGrey && disc.Colour.R == disc.Colour.B && disc.Colour.R > 0.7f, $"{condition}: {disc.Colour}");
            hero.conditionManager.RemoveCondition(condition);
        }
    }

    /// <summary>The higher a hero flies, the longer it is out of view.</summary>
    [Fact]
    public void Whoever_is_hit_again_and_again_high_in_the_air_comes_down_to_the_floor()
    {
        using var battle = new RunningBattle();
        battle.RunUntil(static () => Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Enemy) > 0);
        Tov_Soldier_Hero hero = battle.Screen.heroSlots[0].hero!;
        float floor = battle.Conductor.sceneMap!.background!.groundBounds.Max.Y;
        for (int hits = 0; hits < 12; hits++)
        {
            Tov_HitType kind = hits == 0 ? Tov_HitType.JumpUp : Tov_HitType.Flyback;
            hero.GetDamage(new Tov_DamageInfo { hitType = kind, damage = 1, knockbackValue = 4, direction = -Vector2.UnitX }, force: true);
            battle.Stage.RunSeconds(0.2f);
        }

        battle.RunUntil(() => hero.sfsm.curStateName != "Hit");
        Assert.InRange(hero.Node.Position.Y, -10, floor + 0.1f);
    }

    [Fact]
    public void A_toast_leaves_the_banner_of_a_skill_free()
    {
        using var battle = new RunningBattle();
        Tov_UnitManager.Instance.skillCastManager.PushSkill(battle.Screen.heroSlots[0].hero!, player: true);
        Popups.Toast("Found");
        battle.Stage.RunSeconds(0.7f);
        Box banner = OnScreen(battle.Screen.uiPosition!.GetBelow<SkillBanner>()!.strip.Node);
        Assert.False(banner.Overlaps(OnScreen(Tov_MessageManager.Instance.toastList.Single())));
    }

    [Fact]
    public void A_toast_leaves_the_stars_of_a_victory_free()
    {
        using var battle = new RunningBattle();
        battle.Conductor.EndScene(bossesMove: true);
        battle.Screen.GameEnd(new Tov_ResultInfo { clear = true, star = 3, userLevel = 1 });
        battle.Play("wait again 20");
        Popups.Toast("Guide mission complete! Collect your reward.");
        battle.Stage.RunSeconds(0.7f);
        Box stars = OnScreen(battle.Screen.resultUI!.FindBelow("stars")!);
        Assert.False(stars.Overlaps(OnScreen(Tov_MessageManager.Instance.toastList.Single().Get<Tov_ToastBox>()!.paper.Node)));
    }

    [Fact]
    public void What_the_own_side_loses_is_red()
    {
        using var battle = new RunningBattle();
        battle.Screen.heroSlots[0].hero!.UnitUIManager!.SetDamageNumber(7, hero: true);
        Colour colour = battle.Screen.uiPosition!.GetBelow<InGameNumber>()!.number.Colour;
        Assert.True(colour.R > colour.G + 0.3f, $"{colour} isn't red.");
    }

    [Fact]
    public void The_power_saver_covers_the_battle_until_it_is_touched_or_the_game_has_a_question()
    {
        const int SavingRate = 20, UsualRate = 60;
        using var battle = new RunningBattle();
        battle.Play("tap sleep");
        Assert.Equal(SavingRate, battle.Stage.Device.FrameRate);
        Assert.NotNull(NodeFinder.ObstacleTo(battle.Stage, battle.Screen.pauseButton!));
        Popups.Toast("Found");
        Assert.True(battle.Screen.Get<Canvas>()!.Order > Tov_MessageManager.Instance.toastList.Single().GetAbove<Canvas>()!.Order);

        battle.Play("tap wake");
        Assert.Equal(UsualRate, battle.Stage.Device.FrameRate);

        battle.Play("tap sleep");
        Popups.Message("?");
        battle.Stage.RunFrame();
        Assert.False(battle.Screen.saver!.Dark);
    }

    [Fact]
    public void A_last_tap_on_a_hero_cannot_pay_for_another_battle()
    {
        using var battle = new RunningBattle();
        Box[] slots = [.. battle.Screen.heroSlots.Select(static slot => OnScreen(slot.Node))];
        battle.Conductor.EndScene(bossesMove: true);
        battle.Screen.GameEnd(new Tov_ResultInfo { clear = true, star = 3, userLevel = 1 });
        battle.Play("wait again 20");
        Node again = battle.Stage.Roots.Select(static root => root.GetBelow<Tov_ResultUI>()).OfType<Tov_ResultUI>().Single().btnRestart!;
        Assert.DoesNotContain(slots, OnScreen(again).Overlaps);
    }

    private static Tov_Soldier[] LivingHeroes() => [.. Tov_UnitManager.Instance.Heroes(Tov_SideLayer.Player).Where(static hero => !hero.isDead)];

    private static bool HasGaugeAcrossFace(Tov_Soldier hero) => LivingHeroes().Any(other => other != hero && Gauges(other).Overlaps(Face(hero)));

    private static bool StandsBeforeItsGauge(Tov_Soldier hero) =>
        hero is { isDead: false, hpUI.hpGauge: { } gauge } && gauge.Order < hero.Torso!.GetAllBelow<SpriteView>().Max(static part => part.Order);

    /// <summary>The numbers that rise from those who are hit.</summary>
    private static Box[] Numbers(RunningBattle battle) =>
        [.. battle.Screen.uiPosition!.GetAllBelow<InGameNumber>().Select(static number => Digits(number.number))];

    private static Box OnScreen(Node widget) => Box.Between(widget.ToWorld(widget.Place!.Area.Min), widget.ToWorld(widget.Place.Area.Max));

    /// <summary>The middle of a hero's face, in the world.</summary>
    private static Box Face(Tov_Soldier hero) => Box.Around(hero.UnitUIManager!.posObject!.Position - new Vector2(0, 0.55f), new Vector2(0.5f));

    private static Box Gauges(Tov_Soldier hero) => Box.Around(hero.hpUI!.hpGauge!.Node.Position, new Vector2(1, 0.2f));

    private static Box Digits(Text text)
    {
        // Digits fill only the middle of a line.
        const float PartOfLine = 0.7f;
        Vector2 half = new Vector2(text.TextSize.X, text.FontSize * PartOfLine) / 2;
        return Box.Between(text.Node.ToWorld(-half), text.Node.ToWorld(half));
    }

    /// <summary>Whether an edge of the screen cuts through a number.</summary>
    private static bool IsCut(Box digits)
    {
        float width = Stage.Current.Screen.Width;
        return (digits.Min.X < 0 && digits.Max.X > 0) || (digits.Min.X < width && digits.Max.X > width);
    }

    private static bool AnyOverlap(IEnumerable<Box> all)
    {
        Box[] boxes = [.. all];
        return boxes.Where((box, i) => boxes.Skip(i + 1).Any(box.Overlaps)).Any();
    }

    /// <summary>Something that keeps a player from seeing what happens.</summary>
    /// <param name="Name">What is seen in its place.</param>
    /// <param name="OneIn">
    /// Heroes may cover each other for a moment while they fight, so less than one look in so many may show the fault. With <see cref="Never"/> none may.
    /// </param>
    /// <param name="IsSeen">Whether the battle shows the fault now.</param>
    private sealed record Fault(string Name, int OneIn, Func<RunningBattle, bool> IsSeen)
    {
        public const int Never = int.MaxValue;
    }
}
