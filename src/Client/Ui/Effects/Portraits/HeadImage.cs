using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Shows a player's portrait on the image beside it: "head/7" is a built-in head, a web address a downloaded picture.</summary>
public sealed class HeadImage : MeshEffect
{
    private const string BuiltInPrefix = "head/";
    private const int FirstHead = 1;

    /// <summary>Stands for an address that is neither kind.</summary>
    internal const int UnknownHead = 27;

    public bool round = true;
    public bool doNotCache;

    private Action? loadedCallBack;
    private Sprite? downloadSprite;

    public string? url { get; set; }

    public Image? image => this.Get<Image>();

    // A script may have set a head while the object was inactive.
    public override void Created()
    {
        if (url is null)
            SetHead(null, null);
    }

    public override void Destroying()
    {
        HeadImageDownload.UnRegisterLoadedCallback(url, ImageLoadFinished);
        Destroy(downloadSprite);
    }

    public override void Discarded() => Destroying();

    /// <summary>Tells the round material where in the rectangle each corner lies; heads in an atlas cannot tell by their texture.</summary>
    public override void Modify(MeshBuilder mesh)
    {
        Rect rect = Graphic!.RectTransform.Rect;
        foreach (ref UiVertex vertex in mesh.Vertices)
            vertex.Uv1 = (vertex.Position.To2D() - rect.Min) / Vector2.Max(rect.Size, new Vector2(float.Epsilon));
    }

    public void SetHead(int HeadId, string? Url, Action? cb) => SetHead(HeadId > 0 ? BuiltInPrefix + HeadId : Url, cb);

    /// <param name="cb">Called once, when that head is shown.</param>
    public void SetHead(string? Url, Action? cb)
    {
        HeadImageDownload.UnRegisterLoadedCallback(url, ImageLoadFinished);
        url = string.IsNullOrEmpty(Url) ? BuiltInPrefix + FirstHead : Url;
        loadedCallBack = cb;
        Graphic?.IsEnabled = true;

        if (UrlStartsWith("http://") || UrlStartsWith("https://"))
            HeadImageDownload.instance.GetImageFromUrl(url, doNotCache, OnDownload, ImageLoadFinished);
        else if (UrlStartsWith(BuiltInPrefix) && int.TryParse(url[BuiltInPrefix.Length..], out int head))
            ShowBuiltIn(head, isRound: true);
        else
            ShowBuiltIn(UnknownHead, isRound: false);
    }

    public bool IsUsingRoundMaterial() => image.LiveMaterial()?.ToString().Contains("Head") ?? false;

    private bool UrlStartsWith(string prefix) => url!.StartsWith(prefix, StringComparison.OrdinalIgnoreCase);

    private void ShowBuiltIn(int head, bool isRound)
    {
        if (Global.GetHead(head) is not { } sprite)
            return;

        if (image == null)
        {
            this.Get<RawImage>()?.Texture = sprite.Texture;
        }
        else
        {
            if (isRound)
                UseRoundMaterial();
            else if (round)
                image.Material = null;
            image.Sprite = sprite;
        }
        ReportShown();
    }

    private void OnDownload()
    {
        if (image == null)
            return;

        if (!round)
            image.Material = null;
        image.Sprite = Global.GetHead(FirstHead);
    }

    private void ImageLoadFinished(Texture tex)
    {
        if (image == null)
            return;

        UseRoundMaterial();
        downloadSprite = new Sprite(tex, new Rect(0, 0, tex.Width, tex.Height), image.RectTransform.Pivot);
        image.Sprite = downloadSprite;
        ReportShown();
    }

    private void UseRoundMaterial()
    {
        if (round && !IsUsingRoundMaterial())
            image!.Material = Global.assets.headMat;
    }

    /// <summary>The callback may set the next head, with a callback of its own.</summary>
    private void ReportShown()
    {
        Action? callback = loadedCallBack;
        loadedCallBack = null;
        callback?.Invoke();
    }
}
