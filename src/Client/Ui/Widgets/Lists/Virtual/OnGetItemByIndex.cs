/// <summary>Gives a list its item for an index, or null.</summary>
[ForScripts]
public delegate VirtualListItem? OnGetItemByIndex(VirtualList list, int index);
