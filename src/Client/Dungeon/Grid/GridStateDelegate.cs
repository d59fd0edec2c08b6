/// <summary>Whether a cell, counted from the grid's lower left corner, can be walked on.</summary>
public delegate bool GridStateDelegate(int x, int y);
