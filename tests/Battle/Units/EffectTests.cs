/*
 * Checks what is seen around the units rather than what they do: sparks, dust, dimmed and
 * transparent figures, and the drawing order. Each test builds its own BattleStage, adds colour or
 * sorting components where it needs them, and reads colours, orders or pool contents after a set
 * time. Several of them look twice, once while a change is under way and once when it should be
 * over. Sparks and dust go through the shared kObjectPool, whose contents are compared before and
 * after or watched frame by frame.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class EffectTests
{
    [Theory]
    [InlineData("", Label = "Without a pool the spark is destroyed")]
    [InlineData("HitEffect", Label = "With a pool it goes back there")]
    public void A_spark_goes_back_to_its_pool_if_it_has_one(string pool)
    {
        using var battle = new BattleStage();
        Tov_Soldier unit = battle.Add(Tov_SideLayer.Player, 0);
        // This is counted before the spark is made. A pooled spark has to return to bring the
        // number back to this, and one without a pool must not change it.
        int ready = kObjectPool.Instance.GetPoolItem("HitEffect")!.poolList.Count;
        Node spark = Tov_Utility.Instantiate(unit.hitEffect!, pool, parent: null);
        Tov_HitEffect effect = spark.Get<Tov_HitEffect>()!;
        effect.poolName = pool;

        // A spark shows for half a second.
        effect.Show();
        // The two looks lie on either side of the half second, at 0.45 and 0.55.
        battle.Stage.RunSeconds(0.45f);
        Assert.True(spark.IsActive);
        battle.Stage.RunSeconds(0.1f);
        // The spark is out of sight in both cases, but only the one with a pool still exists.
        Assert.Equal((false, pool.Length > 0), (spark.IsActive, spark.Exists()));
        Assert.Equal(ready, kObjectPool.Instance.GetPoolItem("HitEffect")!.poolList.Count);
    }

    /// <summary>A puff comes every 1.5 to 3 seconds, and so 4 to 8 of them in 12 seconds. The raid's ground has no dust.</summary>
    [Theory]
    [InlineData(Tov_SceneGameType.Scenario, 4, 8)]
    [InlineData(Tov_SceneGameType.Raid, 0, 0)]
    public void A_walker_raises_dust_until_it_stops(Tov_SceneGameType mode, int least, int most)
    {
        using var battle = new BattleStage(mode: mode);
        Node template = battle.Stage.Create("Puff");
        template.SetActive(false);
        template.Add<Tov_Dust>();
        Tov_DustManager dust = battle.Stage.Create("Walker").Add<Tov_DustManager>();
        dust.dustTemplate = template;
        battle.Stage.RunFrame();
        int puffs = 0;
        Node? last = null;
        dust.DustOn();

        // A walker who is told to walk once more doesn't raise twice as much.
        dust.DustOn();
        // At 60 frames a second this is 12 seconds: 12 / 3 gives the least of 4 puffs, and 12 /
        // 1.5 the most of 8.
        for (int frame = 0; frame < 12 * 60; frame++)
        {
            battle.Stage.RunFrame();
            Node? newest = kObjectPool.Instance.Node.Children.LastOrDefault(static o => o.Name == "Dust" && o.IsActive);
            // A puff is counted when the newest visible one is another node than in the frame
            // before. If none was visible then, last is null, so a node that the pool hands out
            // again counts as a new puff.
            puffs += newest != null && newest != last ? 1 : 0;
            last = newest;
        }

        Assert.InRange(puffs, least, most);
        dust.DustOff();
        // Four seconds are longer than the longest pause of 3, so a walker that hadn't stopped
        // would have raised another puff by now. The earlier ones have to be gone too.
        battle.Stage.RunSeconds(4);
        Assert.DoesNotContain(kObjectPool.Instance.Node.Children, static o => o.Name == "Dust" && o.IsActive);
    }

    [Fact]
    public void Heroes_without_soldiers_become_light_again_slowly_after_a_skill()
    {
        using var battle = new BattleStage();
        Node caster = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero).Node;
        Node friend = battle.Add(Tov_SideLayer.Player, 3, kind: BattleStage.Hero).Node;
        Tov_SpriteColor casterColour = caster.Children[0].Add<Tov_SpriteColor>();
        Tov_SpriteColor friendColour = friend.Children[0].Add<Tov_SpriteColor>();

        // Everybody but the caster is dimmed.
        battle.Units.ChangeUnitColor(caster, new Colour(0.3f, 0.3f, 0.3f), DimmedSides.Both);
        battle.Stage.RunSeconds(3);
        // The caster keeps its full 1, while the friend has come down to exactly 0.3.
        Assert.Equal((1, 0.3f), (casterColour.GetSpriteColor().R, friendColour.GetSpriteColor().R));

        battle.Units.ChangeUnitColor(caster, Colour.White, DimmedSides.Both);
        battle.Stage.RunSeconds(0.1f);
        // A tenth of a second later the friend is on its way from 0.3 to 1. A sudden change would
        // already show 1 here.
        Assert.InRange(friendColour.GetSpriteColor().R, 0.35f, 0.6f);
        battle.Stage.RunSeconds(3);
        Assert.Equal((1, 1), (casterColour.GetSpriteColor().R, friendColour.GetSpriteColor().R));
    }

    [Fact]
    public void Units_stay_light_when_the_fight_ends_while_they_are_becoming_dark()
    {
        using var battle = new BattleStage();
        Tov_SpriteColor colour = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero).Node.Children[0].Add<Tov_SpriteColor>();
        // With no exception, the hero is dimmed like everybody else.
        battle.Units.ChangeUnitColor(except: null, new Colour(0.3f, 0.3f, 0.3f), DimmedSides.Both);
        battle.Stage.RunSeconds(0.1f);
        // This makes sure that the dimming has begun and isn't finished, as SkillClear has to
        // interrupt it halfway.
        Assert.InRange(colour.GetSpriteColor().R, 0.5f, 0.95f);
        battle.Units.SkillClear();
        battle.Stage.RunSeconds(1);
        // A dimming that still ran on would have pulled the colour down again within this second.
        Assert.Equal(Colour.White, colour.GetSpriteColor());
    }

    [Fact]
    public void A_poisoned_unit_that_fades_away_changes_no_other_while_the_field_becomes_dark()
    {
        using var battle = new BattleStage();
        Tov_SpriteColor fading = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero).Node.Children[0].Add<Tov_SpriteColor>();
        Tov_SpriteColor other = battle.Add(Tov_SideLayer.Enemy, 3).Node.Children[0].Add<Tov_SpriteColor>();
        battle.Stage.RunFrame();
        // This is the green of poison, nearly faded out. Its channels differ from each other, so
        // they would be noticed in another unit's colour.
        fading.SetSpriteColor(new Colour(0.2f, 0.9f, 0.1f, 0.1f));
        battle.Units.ChangeUnitColor(except: null, new Colour(0.3f, 0.3f, 0.3f), DimmedSides.Both);
        battle.Stage.RunSeconds(0.1f);
        Colour grey = other.GetSpriteColor();
        Assert.InRange(grey.R, 0.5f, 0.95f);
        // The other unit must be a pure grey, with red, green and blue equal. Its strength depends
        // on the time passed, so it is compared with its own red.
        Assert.Equal(new Colour(grey.R, grey.R, grey.R), grey);
        // Dimming may change the tint of the fading unit, but must not make it visible again.
        Assert.Equal(0.1f, fading.GetSpriteColor().A);
    }

    [Fact]
    public void A_unit_in_front_of_a_casting_hero_is_transparent()
    {
        using var battle = new BattleStage();
        Tov_Soldier hero = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero);
        Node box = hero.Node.AddChild("overlap");
        box.Add<BoxCollider>().Size = new Vector2(2, 4);
        Tov_SpriteOverlap overlap = hero.overlap = box.Add<Tov_SpriteOverlap>();

        // Who stands further down on the screen is in front.
        Vector2 inFront = new(0.2f, -0.5f);
        Vector2 behind = new(0.2f, 0.5f);
        Node other = battle.Add(Tov_SideLayer.Enemy, inFront.X, inFront.Y).Node;
        SpriteView shadow = other.Get<Tov_UnitUIManager>()!.shadow!.Add<SpriteView>();
        Tov_SpriteColor colours = other.Children[0].Add<Tov_SpriteColor>();
        battle.Stage.RunSeconds(0.05f);
        // Standing in front changes nothing as long as the hero isn't casting.
        Assert.Equal(1, colours.GetSpriteColor().A);
        hero.SetFsmState("Skill");
        overlap.CheckOverlap = true;
        battle.Stage.RunSeconds(0.05f);
        // The shadow has a sprite of its own and must become transparent together with the figure.
        Assert.Equal((0.3f, 0.3f), (colours.GetSpriteColor().A, shadow.Colour.A));
        other.Position = behind;
        battle.Stage.RunSeconds(0.05f);
        Assert.Equal(1, colours.GetSpriteColor().A);

        // The end of the fight stops the skill, and also gives the colour back to a unit that is still in front.
        other.Position = inFront;
        battle.Stage.RunSeconds(0.05f);
        Assert.Equal(0.3f, colours.GetSpriteColor().A);

        // Whoever has died there still fades away.
        colours.SetSpriteAlpha(0.1f);
        battle.Stage.RunFrame();
        // The overlap would set 0.3, which is more than 0.1, and so would bring the dead unit back
        // into view.
        Assert.Equal(0.1f, colours.GetSpriteColor().A);
        hero.SetFsmState("Wait");
        battle.Stage.RunFrame();
        Assert.Equal(1, colours.GetSpriteColor().A);
    }

    [Fact]
    public void A_figure_that_is_lifted_again_stands_only_as_high_as_it_was_told_last()
    {
        using var battle = new BattleStage();
        Node figure = battle.Stage.Create("figure");
        SpriteView sprite = figure.Add<SpriteView>();
        Tov_ObjectSorting sorting = figure.Add<Tov_ObjectSorting>();
        battle.Stage.RunFrame();
        // The order is read after a first frame and before any lift, as the base for all the steps
        // below.
        int usual = sprite.Order;
        // The 10 comes twice because lifts that added up would give 20 the second time. The
        // negative one lowers the figure, and 0 has to lead back to the usual order.
        foreach (int lift in (int[])[10, 10, -DepthSorting.OneUnit, 0])
        {
            sorting.SetOrders(lift);
            Assert.Equal(usual + lift, sprite.Order);
        }
    }
}
