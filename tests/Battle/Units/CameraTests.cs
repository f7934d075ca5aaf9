using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class CameraTests
{
    [Fact]
    public void The_camera_follows_the_front_and_shows_nothing_beyond_the_map()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        Tov_Soldier front = battle.Add(Tov_SideLayer.Player, 0.5f, numbers: static status => status.range = 0.1f);
        battle.Add(Tov_SideLayer.Player, -8);

        // A resting camera doesn't move for a front that is only a little ahead.
        battle.Stage.RunSeconds(0.5f);
        Assert.InRange(rig.Node.Position.X, 0, 0.7f);
        front.Node.Position = new Vector2(20, 0);
        battle.Stage.RunSeconds(10);
        Assert.InRange(rig.Node.Position.X, 20, 21.2f);

        Tov_Map map = battle.UseField(width: 60);
        (map.mapCentre, map.mapExtents) = (new Vector2(0, 2), new Vector2(25, 9));
        rig.fixedHorizental = true;
        foreach (float x in (float[])[60, -60])
        {
            front.Node.Position = new Vector2(x, 0);
            battle.Units.playerSoldiers[1].Position = new Vector2(x - 1, 0);
            for (int i = 0; i < 900; i++)
            {
                battle.Stage.RunFrame();
                Assert.InRange(rig.CameraBound().Min.X, -25.01f, 25);
                Assert.InRange(rig.CameraBound().Max.X, -25, 25.01f);
            }

            Assert.InRange(Math.Abs(rig.Node.Position.X), 13, 15);
        }
    }

    [Fact]
    public void The_camera_goes_back_for_a_hero_who_was_thrown_behind_but_not_without_the_front()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        battle.Add(Tov_SideLayer.Player, 0.5f, numbers: static status => status.range = 0.1f);
        Tov_Soldier hero = battle.Add(Tov_SideLayer.Player, -3, kind: BattleStage.Hero);
        battle.Stage.RunSeconds(1);
        foreach ((float place, bool isSeen) in (ReadOnlySpan<(float, bool)>)[(-11, true), (-40, false)])
        {
            hero.Node.Position = new Vector2(place, 0);
            battle.Stage.RunSeconds(1.5f);
            Assert.Equal(isSeen, rig.CameraBound().Min.X < place - 0.5f);
            Assert.InRange(rig.CameraBound().Max.X, 4, 12);
        }
    }

    [Fact]
    public void A_close_look_begins_at_the_usual_size_and_leads_back_to_the_army()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        battle.Add(Tov_SideLayer.Player, 0);
        Node skill = battle.Stage.Create("Skill");
        skill.Position = new Vector2(6, -3);
        rig.CameraZoomWithLevel(skill, 4);
        battle.Stage.RunSeconds(3);
        Assert.InRange(rig.mainCam!.Size, 2.8f, 2.9f);
        Assert.InRange(rig.Node.Position.X, 5, 6);
        rig.CameraZoomWithLevel(skill, 0);
        Assert.InRange(rig.mainCam.Size, 5.3f, 5.7f);
        Assert.InRange(rig.CameraBound().Min.Y, -5.7f, 0);
        rig.ZoomReset();
        battle.Stage.RunSeconds(10);
        Assert.InRange(rig.mainCam.Size, 5.7f, 5.8f);
        Assert.InRange(rig.Node.Position.X, 0, 2.3f);
    }

    [Fact]
    public void Only_strengths_that_exist_shake_the_picture_and_it_comes_to_rest()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        float Most(int type)
        {
            rig.SetShakeValue(type);
            rig.CameraShake();
            float most = 0;
            for (int i = 0; i < 30; i++)
            {
                most = Math.Max(most, rig.mainCam!.Node.LocalRotation.Length());
                battle.Stage.RunFrame();
            }

            Assert.Equal(Vector3.Zero, rig.mainCam!.Node.LocalRotation);
            return most;
        }

        Assert.InRange(Most(5), 1.5f, 3.5f);
        Assert.InRange(Most(0), 0.1f, 0.5f);
        Assert.Equal(0, Most(6));

        // A pause shows a still picture.
        rig.SetShakeValue(5);
        rig.CameraShake();
        battle.Stage.Clock.Scale = 0;
        battle.Stage.RunFrame();
        Vector3 still = rig.mainCam!.Node.LocalRotation;
        battle.Stage.RunSeconds(0.1f);
        Assert.Equal(still, rig.mainCam.Node.LocalRotation);
    }

    [Fact]
    public void The_camera_looks_at_a_boss_until_it_lies_there()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        battle.Add(Tov_SideLayer.Player, 0);
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 9);
        rig.CameraMoveDieBoss(boss.Node, boss);
        battle.Stage.RunSeconds(4);
        Assert.InRange(rig.Node.Position.X, 2.5f, 3.1f);
        Assert.Same(boss.Node, rig.zoomFocus);
        boss.anim.SetFlag("die", true);
        battle.Stage.RunSeconds(0.6f);
        Assert.Same(rig.Node, rig.zoomFocus);
    }
}
