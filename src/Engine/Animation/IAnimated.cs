namespace Engine.Animation;

/// <summary>A component that an <see cref="AnimationStep"/> moves on by the time of the frame.</summary>
internal interface IAnimated
{
    /// <summary>The component's live stamp when it last joined.</summary>
    int JoinedAtStamp { get; set; }

    void Animate();
}
