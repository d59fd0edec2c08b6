/// <summary>A column has changed the date of its group.</summary>
public delegate void OnDateUpdate();
