using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class DevelopmentAidTests : ClientTest
{
    [Fact]
    public void The_debug_panel_runs_typed_commands_and_its_button_keeps_out_of_the_game()
    {
        var tester = new SceneObject { Active = false }.Add<Tester>();
        (tester.button, tester.panel, tester.inputField) = (new SceneObject(), new SceneObject(), Make<InputField>());
        tester.Owner.Active = true;
        Assert.Equal((true, false), (tester.button.Active, tester.panel.Active));

        GameDebuger.GetInstance();
        tester.inputField.Content = "!@CGI custom test.example:9";
        tester.OnEndEdit();
        Assert.Equal(("test.example:9", ""), (GameCommandCgi.CustomHostOfLocalCache, tester.inputField.Content));

        Global.gameStatus = GameStatus.Playing;
        Step(58);
        Assert.False(tester.button.Active);
    }

    [Fact]
    public void The_drawn_curve_ends_at_its_last_control_point()
    {
        var (curve, line) = (new SceneObject { Active = false }.Add<DrawBezier>(), Make<LineDrawer>());
        (curve.line, curve.balls, curve.Owner.Active) = (line.Owner, [new SceneObject(), new SceneObject()], true);
        Step();
        Assert.Equal((300, new Vector3(1, 1, 0)), (line.Points.Length, line.Points[^1]));
        Assert.Equal(new Vector3(0.25f, 0.25f, 0), curve.balls[1].Transform.Position);
    }
}
