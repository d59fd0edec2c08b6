using Engine.Graphics;
using Engine.Scene;

/// <summary>Turns a player's portrait into a sprite and hands it to <see cref="Attach"/>, whose body a script supplies.</summary>
public sealed class RoundHeadAttacher : Component
{
    // For that script.
    public Texture? mask;
    public Shader? maskShader;
    public string slot = "";

    private string? url;

    public override void Disabled() => SpineUtils.ClearAttachmentCache();

    public override void Destroying() => StopWaiting();

    public override void Discarded() => StopWaiting();

    public void SetHead(int headId, string? url)
    {
        StopWaiting();
        if (headId > 0)
        {
            Attach(Global.GetHead(headId), needMask: false);
            return;
        }
        this.url = url;
        HeadImageDownload.instance.GetImageFromUrl(url, dontCache: false, OnStartLoad, OnHeadLoaded);
    }

    /// <param name="needMask">True for a downloaded picture, which is not round by itself.</param>
    [ForScripts]
    public void Attach(Sprite? sprite, bool needMask)
    {
    }

    private void StopWaiting() => HeadImageDownload.UnRegisterLoadedCallback(url, OnHeadLoaded);

    private void OnStartLoad() => Attach(Global.GetHead(HeadImage.UnknownHead), needMask: false);

    private void OnHeadLoaded(Texture texture) => Attach(new Sprite(texture), needMask: true);
}
