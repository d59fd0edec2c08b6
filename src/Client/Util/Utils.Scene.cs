using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

// Scene objects, models and pictures.
public static partial class Utils
{
    internal static readonly string[] _targetNames = ["Background", "MapScene", "DolphinMgr", "Shanbei"];

    public static bool IsComponentAlive(Component? component) => component != null;

    public static bool IsComponentAliveAndActive(Component? component) => component != null && component.Owner.ActiveInScene;

    public static bool IsTransformAlive(Transform? transform) => IsComponentAlive(transform);

    public static bool IsTransformAliveAndActive(Transform? transform) => IsComponentAliveAndActive(transform);

    /// <summary>Switches the large parts of the lobby on or off.</summary>
    public static void SetMainSceneActive(bool active)
    {
        foreach (string name in _targetNames)
        {
            if (Global.mainScene.FindChild(name) is { } child)
                child.Owner.Active = active;
            else
                Debug.LogError($"[Utils]:{name}找不到游戏对象！");
        }
    }

    public static Material? GetSharedMaterial(Renderer renderer) => renderer.SharedMaterial;

    public static Material?[] GetSharedMaterials(Renderer renderer) => renderer.SharedMaterials;

    /// <summary>Replaces a shader in the shared materials of a model, and so for all who use them.</summary>
    public static void SetMeshShader(SceneObject? obj, Shader? shader, string targetShaderName)
    {
        foreach (Material? material in MeshDrawersOf(obj).SelectMany(drawer => drawer.SharedMaterials))
        {
            if (material?.Shader?.Name == targetShaderName)
                material.Shader = shader;
        }
    }

    public static void SetMeshLayer(SceneObject? obj, string layerName)
    {
        if (obj == null)
            return;

        obj.LayerName = layerName;
        foreach (Renderer drawer in MeshDrawersOf(obj))
            drawer.Owner.Layer = obj.Layer;
    }

    /// <summary>The names from the root down, joined by "/"; with <paramref name="editorOnly"/>, outside the editor only its own.</summary>
    public static string GetTransformPath(Transform? transform, bool editorOnly)
    {
        if (transform == null)
            return "";
        return transform.Parent == null || (editorOnly && !IsEditor)
            ? transform.Name
            : $"{GetTransformPath(transform.Parent, false)}/{transform.Name}";
    }

    /// <param name="alignType">0, upper left, to 8, lower right.</param>
    public static void SetTextAlignment(Text text, int alignType) => text.Anchor = (Anchor)alignType;

    /// <inheritdoc cref="SetTextAlignment"/>
    public static void SetLayoutalignment(LayoutGroup layoutGroup, int alignType) => layoutGroup.ChildAlignment = (Anchor)alignType;

    public static Texture ScaleTexture(Texture source, int targetWidth, int targetHeight)
    {
        var scaled = new Texture(targetWidth, targetHeight, source.Format);
        for (int y = 0; y < targetHeight; y++)
        {
            for (int x = 0; x < targetWidth; x++)
                scaled.SetPixel(x, y, source.SampleBilinear((float)x / targetWidth, (float)y / targetHeight));
        }

        scaled.Apply();
        return scaled;
    }

    /// <summary>The texture as a JPEG file. One that is not readable is fetched from the graphics card, and keeps a point filter.</summary>
    public static byte[]? GetByteByTexture(Texture? texture, int quality)
    {
        if (texture == null)
            return null;
        if (texture.IsReadable)
            return texture.EncodeJpeg(quality);

        texture.Filter = TextureFilter.Point;
        var whole = new Rect(0, 0, texture.Width, texture.Height);
        return DrawAndRead(whole, TextureFormat.Rgba32, target => RenderTarget.Copy(texture, target)).EncodeJpeg(quality);
    }

    /// <summary>A help for debugging: writes the texture twice into the data folder, as a coarse JPEG file.</summary>
    public static void SaveImageToAssetPath(Texture texture)
    {
        byte[] file = texture.EncodeJpeg(10);
        File.WriteAllBytes(Path.Combine(App.PersistentPath, "testtxt.txt"), file);
        File.WriteAllBytes(Path.Combine(App.PersistentPath, "testimg.jpg"), file);
    }

    public static void SaveScreenCaptureShot(string fileName) => Screen.SaveNextFrame(fileName);

    /// <summary>What the camera sees, drawn at the rectangle's size and read from its corner on, as a PNG file.</summary>
    public static byte[] CaptureScreen(Camera camera, Rect r)
    {
        RenderTarget? usual = camera.Target;
        try
        {
            return DrawAndRead(r, TextureFormat.Rgb24, target =>
            {
                camera.Target = target;
                camera.RenderNow();
            }).EncodePng();
        }
        finally
        {
            camera.Target = usual;
        }
    }

    /// <summary>
    /// Hides the image until it has its sprite, then shows it at the sprite's size. A request that had to be made goes to
    /// <paramref name="cacheRequestAcion"/>, for the next call and for <see cref="UnloadDynamicSpriteRequest"/>. Stop the routine before
    /// another begins on the same image, or the slower one wins.
    /// </summary>
    public static IEnumerator SetDynamicSprite(
        Image image, string spritePath, GameAssetRequest? cacheRequest, Action<GameAssetRequest> cacheRequestAcion)
    {
        image.Owner.Active = false;
        if (cacheRequest?.asset == null)
        {
            yield return GameAssets.Fetch<Sprite>(spritePath, request => cacheRequest = request);
            if (image == null)
            {
                cacheRequest!.Unload();
                yield break;
            }

            cacheRequestAcion(cacheRequest!);
        }

        if (cacheRequest!.asset != null)
            image.Sprite = cacheRequest.asset as Sprite;
        image.Owner.Active = true;
        image.SetNativeSize();
    }

    public static void UnloadDynamicSpriteRequest(GameAssetRequest? request) => request?.Unload();

    private static Renderer[] MeshDrawersOf(SceneObject? obj) =>
        obj == null ? [] : [.. obj.GetAllBelow<MeshDrawer>(), .. obj.GetAllBelow<SkinnedMeshDrawer>()];

    private static Texture DrawAndRead(Rect area, TextureFormat format, Action<RenderTarget> draw)
    {
        var pixels = new Texture((int)area.Width, (int)area.Height, format);
        var target = RenderTarget.Temporary(pixels.Width, pixels.Height);
        try
        {
            draw(target);
            RenderTarget.Active = target;
            pixels.ReadPixels(area);
            return pixels;
        }
        finally
        {
            RenderTarget.Active = null;
            target.Release();
        }
    }
}
