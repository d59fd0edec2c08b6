/// <summary>Lets a toggle work the slider panel beside it.</summary>
public sealed class SliderPanelDemo : ScriptComponent
{
    public bool IsDown
    {
        get => Panel.visible;
        set => RoutineProxy.Start(value ? Panel.Show() : Panel.Hide());
    }

    private SliderPanel Panel => this.Get<SliderPanel>()!;
}
