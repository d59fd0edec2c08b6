using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>The pool of images that all <see cref="RichText"/>s share. Scripts supply the sprites, by replacing the two loaders.</summary>
public sealed class RichTextResourceManager : Singleton<RichTextResourceManager>
{
    private readonly List<SceneObject> _pooled = [];
    private readonly ConditionalWeakTable<Image, string?> _wantedPaths = [];

    /// <summary>It stays hidden where it is, and so may be destroyed with its text.</summary>
    public void SetPoolObject(RichTextResourceType type, SceneObject? obj)
    {
        if (obj == null)
            return;

        obj.Active = false;
        if (!_pooled.Contains(obj))
            _pooled.Add(obj);
    }

    public SceneObject? GetPoolObject(RichTextResourceType type)
    {
        _pooled.RemoveAll(static obj => obj == null);
        if (type != RichTextResourceType.Image || _pooled is not [var reused, ..])
            return CreatePoolObject(type);

        _pooled.RemoveAt(0);
        reused.Active = true;
        return reused;
    }

    public SceneObject? CreatePoolObject(RichTextResourceType type) => type == RichTextResourceType.Image ? CreateImage() : null;

    public SceneObject CreateImage()
    {
        var made = new SceneObject("Image") { LayerName = "UI" };
        made.Add<Image>().TakesPointer = false;
        return made;
    }

    /// <summary>Without a path the image is a plain bar. With one, it is hidden until its sprite has come.</summary>
    public void SetSprite(string? path, Image image)
    {
        if (_wantedPaths.TryGetValue(image, out string? shown) && shown == path && image.Sprite != null)
            return;

        _wantedPaths.AddOrUpdate(image, path);
        image.Sprite = null;
        image.IsEnabled = string.IsNullOrEmpty(path);
        if (string.IsNullOrEmpty(path))
            return;

        LoadSprite(path, (Sprite? sprite) =>
        {
            // By now the image may be serving another icon.
            if (image == null || !_wantedPaths.TryGetValue(image, out string? wanted) || wanted != path)
                return;

            image.Sprite = sprite;
            image.IsEnabled = sprite != null;
        });
    }

    [ForScripts]
    public void LoadSprite(string path, Action<Sprite?> callback)
    {
    }

    [ForScripts]
    public void LoadSprite(string path, Action<Sprite[]> callback)
    {
    }
}
