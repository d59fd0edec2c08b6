/// <summary>Gives a list its item for an index, or null. For scripts that build lists of their own.</summary>
public delegate VirtualListItem? OnGetItemByIndex(VirtualList list, int index);
