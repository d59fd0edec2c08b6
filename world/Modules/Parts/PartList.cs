/// <summary>Copies of a hidden template, beside it, one for each entry of a list. They are made when first needed and then kept.</summary>
public sealed class PartList<T>(T template) where T : Part
{
    private readonly List<T> _copies = [];

    public void Show<TEntry>(IEnumerable<TEntry> entries, Action<T, TEntry> fill)
    {
        int count = 0;
        foreach (TEntry entry in entries)
        {
            if (count == _copies.Count)
                _copies.Add(Part.On<T>(EngineObject.Copy(template.sceneObject, template.sceneObject.Transform.Parent)));
            _copies[count].IsShown = true;
            fill(_copies[count++], entry);
        }
        foreach (T spare in _copies.Skip(count))
            spare.IsShown = false;
    }
}
