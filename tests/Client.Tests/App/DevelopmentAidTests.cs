/*
 * Checks the debug panel, the circular list and the drawn curve. Each test puts its component
 * together in code, fills the fields that a scene would otherwise set, and looks at the objects
 * after activation or some steps of the loop.
 */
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
        // The owner stays inactive until the fields are filled, so that the component finds them
        // set when it wakes.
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
    public void A_circular_list_fills_a_few_cells_in_turn_and_shows_none_past_its_end()
    {
        var view = Put<ScrollView>(Make<Canvas>().Transform, 0, 0, 100, 100);
        view.Content = Make<RectTransform>(view.Transform);
        var list = view.Owner.Add<UICircularScrollView>();
        list.cell = Put<RectTransform>(view.Content, 0, 0, 100, 40);
        list.cell.Owner.Active = false;
        view.IsEnabled = false;
        Dictionary<SceneObject, int> shown = [];
        // A reused cell overwrites its own entry, so the count is that of distinct cells and each
        // value is the index last shown.
        list.Init((cell, index) => shown[cell] = index);
        list.ShowList(100);

        // Scrolls 3900 down a list 4000 high. The view of 100 then shows the lower half of row 97
        // and all of 98 and 99, which leaves the fourth cell without a row.
        view.Content.AnchoredPosition = new Vector2(0, 97.5f * 40);
        Step();
        Assert.Equal(4, shown.Count);
        Assert.Equal([97, 98, 99], shown.Where(cell => cell.Key.Active).Select(cell => cell.Value).Order());
    }

    [Fact]
    public void The_drawn_curve_ends_at_its_last_control_point()
    {
        // The assignments run from left to right, so the line and the balls are in place before
        // the owner becomes active.
        var (curve, line) = (new SceneObject { Active = false }.Add<DrawBezier>(), Make<LineDrawer>());
        (curve.line, curve.balls, curve.Owner.Active) = (line.Owner, [new SceneObject(), new SceneObject()], true);
        Step();
        Assert.Equal((300, new Vector3(1, 1, 0)), (line.Points.Length, line.Points[^1]));
        Assert.Equal(new Vector3(0.25f, 0.25f, 0), curve.balls[1].Transform.Position);
    }
}
