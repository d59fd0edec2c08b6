/// <summary>Counts the long presses of the button beside it, or else its clicks.</summary>
public sealed class ButtonDemo : ScriptComponent
{
    public Text Count = null!;

    private int _count;

    public override void OnCreate()
    {
        if (this.Get<LongPressButton>() is { } held)
            held.OnLongPress = Add;
        else
            this.Get<Button>()!.Clicked.Add(Add);
    }

    private void Add() => Count.Content = $"{++_count}";
}
