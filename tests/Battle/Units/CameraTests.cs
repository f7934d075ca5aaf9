using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class CameraTests
{
    /// <summary>The camera aims at a point so far in front of the army's first unit, and rests while that is no further away than the slack.</summary>
    private const float Lead = 1.2f, Slack = 1;

    private const int WeakestShake = 0, StrongestShake = 5;

    [Fact]
    public void The_camera_follows_the_front_only_as_far_as_it_must()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        const float Start = 0.5f;
        Tov_Soldier front = battle.Add(Tov_SideLayer.Player, Start, numbers: static status => status.range = 0.1f);
        battle.Add(Tov_SideLayer.Player, -8);
        battle.Stage.RunSeconds(0.5f);
        Assert.InRange(rig.Node.Position.X, 0, Start + Lead - Slack);
        const float FarAhead = 20;
        front.Node.Position = new Vector2(FarAhead, 0);
        battle.Stage.RunSeconds(10);
        Assert.InRange(rig.Node.Position.X, FarAhead + Lead - Slack, FarAhead + Lead);
    }

    [Fact]
    public void The_camera_shows_nothing_beyond_the_map()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        Tov_Soldier front = battle.Add(Tov_SideLayer.Player, 0.5f, numbers: static status => status.range = 0.1f);
        battle.Add(Tov_SideLayer.Player, -8);
        battle.Stage.RunFrame();

        const float MapEdge = 25;
        Tov_Map map = battle.UseField(width: 60);
        (map.mapCentre, map.mapExtents) = (new Vector2(0, 2), new Vector2(MapEdge, 9));
        rig.fixedHorizental = true;
        foreach (float x in (float[])[60, -60])
        {
            front.Node.Position = new Vector2(x, 0);
            battle.Units.playerSoldiers[1].Position = new Vector2(x - 1, 0);
            for (int frame = 0; frame < 15 * 60; frame++)
            {
                battle.Stage.RunFrame();
                Assert.InRange(rig.CameraBound().Min.X, -MapEdge - 0.01f, MapEdge);
                Assert.InRange(rig.CameraBound().Max.X, -MapEdge, MapEdge + 0.01f);
            }

            // Half a view away from the map's edge the camera can go no further. It may rest before that, once its goal is within the slack, and the goal
            // itself keeps a small distance.
            const float Inset = 0.2f;
            float farthest = MapEdge - (rig.CameraBound().Size.X / 2);
            Assert.InRange(Math.Abs(rig.Node.Position.X), farthest - Inset - Slack, farthest);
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

        // The first place is near enough to go back to, and the second isn't. The front, at 0.5, stays in view either way.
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

        // The closest look comes to the skill, at 6. The next one begins at the usual size again, and never sees further down than usual.
        rig.CameraZoomWithLevel(skill, 4);
        battle.Stage.RunSeconds(3);
        Assert.InRange(rig.mainCam!.Size, rig.zoomLevel[4] - 0.1f, rig.zoomLevel[4]);
        Assert.InRange(rig.Node.Position.X, 5, 6);
        rig.CameraZoomWithLevel(skill, level: 0);
        Assert.InRange(rig.mainCam.Size, rig.orthoSize - 0.4f, rig.orthoSize);
        Assert.InRange(rig.CameraBound().Min.Y, -rig.orthoSize, 0);

        // The army stands at 0, to which the camera comes back from the right.
        rig.ZoomReset();
        battle.Stage.RunSeconds(10);
        Assert.InRange(rig.mainCam.Size, rig.orthoSize, rig.orthoSize + 0.1f);
        Assert.InRange(rig.Node.Position.X, Lead, Lead + Slack);
    }

    [Fact]
    public void The_picture_shakes_as_strongly_as_it_is_told_and_not_at_all_without_vibration()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        Assert.InRange(MostTurn(StrongestShake), 1.5f, 3.5f);
        Assert.InRange(MostTurn(WeakestShake), 0.1f, 0.5f);
        Assert.Equal(0, MostTurn(StrongestShake + 1));
        battle.Stage.Preferences.Set(PreferenceKey.Vibration, 0);
        Assert.Equal(0, MostTurn(StrongestShake));

        // The most degrees by which a shake turns the picture within half a second, after which it is over.
        float MostTurn(int strength)
        {
            rig.SetShakeValue(strength);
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
    }

    [Fact]
    public void In_a_pause_a_shaking_picture_stands_straight()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        rig.SetShakeValue(StrongestShake);
        rig.CameraShake();
        battle.Stage.RunFrame();
        Assert.NotEqual(Vector3.Zero, rig.mainCam!.Node.LocalRotation);
        battle.Stage.Clock.Scale = 0;
        battle.Stage.RunFrame();
        Assert.Equal(Vector3.Zero, rig.mainCam.Node.LocalRotation);
    }

    [Fact]
    public void The_camera_looks_at_a_boss_until_it_lies_there()
    {
        using var battle = new BattleStage();
        Tov_CameraControl rig = battle.UseCamera();
        battle.Add(Tov_SideLayer.Player, 0);
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 9);
        rig.CameraMoveDieBoss(boss.Node, boss);

        // The camera stops 6 short of the boss, which lies at 9, so that the army stays in view.
        battle.Stage.RunSeconds(4);
        Assert.InRange(rig.Node.Position.X, 2.5f, 3.1f);
        Assert.Same(boss.Node, rig.zoomFocus);
        boss.anim.SetFlag("die", true);
        battle.Stage.RunSeconds(0.6f);
        Assert.Same(rig.Node, rig.zoomFocus);
    }
}
