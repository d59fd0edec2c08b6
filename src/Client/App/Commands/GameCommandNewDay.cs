/// <summary>Acts as if the game's day had ended.</summary>
public sealed class GameCommandNewDay
{
    public void Handle() => EventCenter.Invoke(EventNames.NewDays);
}
