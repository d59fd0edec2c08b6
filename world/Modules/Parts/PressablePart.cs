/// <summary>A part of a list that stands for ever other things, and so is told anew what a click on it does.</summary>
public abstract class PressablePart : Part
{
    public Action? Clicked { get; set; }

    public void OnCreate() => sceneObject.Get<Button>()?.Clicked.Add(() => Clicked?.Invoke());
}
