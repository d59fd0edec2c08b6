/// <summary>
/// Fills the shelf of the boss's boxes from the left. The client sends each box to any free slot, so all free ones wait at the next well.
/// </summary>
public sealed class BoxShelf : ScriptComponent
{
    public Transform[] wells = [], slots = [];

    private int _filled;

    public override void LateFrame()
    {
        if (_filled > 0 && slots[0].ChildCount == 0)
            _filled = 0;

        for (int index = _filled; index < slots.Length; index++)
        {
            if (slots[index].ChildCount == 0)
                continue;

            (slots[_filled], slots[index]) = (slots[index], slots[_filled]);
            _filled++;
        }
        for (int index = 0; index < slots.Length; index++)
            slots[index].LocalPosition = wells[Math.Min(index, _filled)].LocalPosition;
    }
}
