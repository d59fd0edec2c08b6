/// <summary>Keeps a copy of a template at the top of the scene for as long as its page is shown.</summary>
public sealed class GalleryService : ScriptComponent
{
    public SceneObject Template = null!;

    private SceneObject? _copy;

    // Not before the first frame: the page before this one goes only at the end of the frame, and may have one of its own.
    public override void OnStart() => _copy = Copy(Template);

    public override void OnDestroyed() => Destroy(_copy);
}
