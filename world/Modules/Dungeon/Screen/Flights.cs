/// <summary>Flights over the screen whose ends may move meanwhile, as the map does when the camera pans.</summary>
internal static class Flights
{
    /// <param name="from">Null for where it is.</param>
    /// <param name="arc">How far it rises above the straight way.</param>
    public static Tween Fly(this Transform flyer, Transform? from, Transform to, float seconds, float arc)
    {
        Vector3 start = flyer.LocalPosition;
        Vector3 end = start;
        return Tween.Value(static () => 0f, Show, 1f, seconds).EndsWith(flyer);

        void Show(float share)
        {
            // What belongs to a floor is gone when that is left.
            if (from != null)
                start = flyer.Parent!.PointToLocal(from.Position);
            if (to != null)
                end = flyer.Parent!.PointToLocal(to.Position);
            flyer.LocalPosition = Vector3.Lerp(start, end, share) + Vector3.UnitY * 4 * arc * share * (1 - share);
        }
    }

    /// <summary>A visible copy of a template, beside that, which stands where the other object is seen.</summary>
    public static SceneObject CopyAt(this SceneObject template, Transform place)
    {
        SceneObject copy = EngineObject.Copy(template, template.Transform.Parent);
        copy.Active = true;
        copy.Transform.Position = place.Position;
        return copy;
    }
}
