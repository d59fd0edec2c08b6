using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.Animation;

/// <summary>Key frames for an object and the objects below it, with events on the way. All times are seconds.</summary>
public sealed class Clip : DataAsset
{
    public float Length;
    public bool Loops;
    public List<Track> Tracks = [];

    /// <summary>In the order of time.</summary>
    public List<Event> Events = [];

    /// <summary>Adds a track of numbers and lengthens the clip to hold it.</summary>
    /// <param name="member">As <see cref="Track.Member"/>.</param>
    public Clip Animate<T>(string path, string member, Curve keys) where T : EngineObject
    {
        Tracks.Add(new Track { Path = path, Type = typeof(T).FullName!, Member = member, Keys = keys });
        Length = Math.Max(Length, keys.EndTime);
        return this;
    }

    /// <summary>Adds an event and lengthens the clip to hold it.</summary>
    public Clip Call(float time, string method, string? argument = null)
    {
        int place = Events.FindLastIndex(other => other.Time <= time) + 1;
        Events.Insert(place, new Event { Time = time, Method = method, Argument = argument });
        Length = Math.Max(Length, time);
        return this;
    }

    /// <summary>The course of one value.</summary>
    [Authored]
    public sealed class Track
    {
        /// <summary>Below the animated object; empty for that object itself.</summary>
        public string Path = "";

        /// <summary>Full name of the component's class or of a base class; that of <see cref="SceneObject"/> for "Active".</summary>
        public string Type = "";

        /// <summary>A number, flag or sprite, or one part of a vector or colour: "Alpha", "LocalScale.X", "Color.A".</summary>
        public string Member = "";

        /// <summary>A flag is set from a key above 0.5 until the next key.</summary>
        public Curve Keys = new();

        /// <summary>For a sprite: the value of each key is a place in this list.</summary>
        public List<Sprite?> Sprites = [];
    }

    /// <summary>A call of a public method, without an argument or with one text, on the components of the animated object.</summary>
    [Authored]
    public sealed class Event
    {
        public float Time;
        public string Method = "";
        public string? Argument;
    }
}
