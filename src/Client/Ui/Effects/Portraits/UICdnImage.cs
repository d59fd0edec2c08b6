using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Shows a picture from the web on the image beside it, and hides the object when there is none. Only the last address reports.
/// </summary>
public sealed class UICdnImage : Component
{
    private const float TimeoutSeconds = 10;

    [Authored]
    internal string? _urlPath;

    [ForScripts]
    [Authored]
    internal bool _showLoading = true;

    private bool _loadSucc;
    private Action<bool>? _onDownloadComplete;
    private RoutineHandle? _loading;

    public Image? Image { get => field != null ? field : this.Get<Image>(); set; }

    /// <summary>False puts <see cref="Global.CdnUrl"/> in front of the address.</summary>
    [Authored("_loadByRawUrl")]
    public bool LoadByRawUrl { get; set; } = true;

    public string? url
    {
        get => _urlPath;
        set
        {
            if (value == _urlPath && _loadSucc)
            {
                PerformDownloadCompleteCallback(true);
                return;
            }
            _urlPath = value;
            LoadImage();
        }
    }

    private string FullAddress => LoadByRawUrl ? _urlPath ?? "" : Global.CdnUrl + _urlPath;

    // A load that a script began on the inactive object activates it when it succeeds, and must not be begun again by that.
    public override void Created()
    {
        if (!string.IsNullOrEmpty(_urlPath) && _loading is null)
            LoadImage();
    }

    public override void Destroying()
    {
        Clear();
        _onDownloadComplete = null;
    }

    public override void Discarded() => Destroying();

    public void SetDownloadCompleteCallback(Action<bool>? callback) => _onDownloadComplete = callback;

    public void LoadImage()
    {
        StopLoading();

        // One that ends inside the call may have begun the next already.
        RoutineHandle? started = RoutineProxy.StartWithoutStop(Load());
        _loading ??= started;
    }

    public void Clear()
    {
        StopLoading();
        _urlPath = "";
    }

    private void StopLoading()
    {
        RoutineProxy.Stop(_loading);
        _loading = null;
        _loadSucc = false;
    }

    private IEnumerator Load()
    {
        if (Image == null)
            yield break;

        Texture? picture = null;
        if (!string.IsNullOrEmpty(_urlPath) && !FullAddress.EndsWith('/'))
        {
            bool isFinished = false;
            DownloadHelper helper = DownloadHelper.Instance;
            helper.DownloadTexture(FullAddress, Finish, TimeoutSeconds);

            // Clearing the helper ends its downloads without a word.
            do
                yield return null;
            while (!isFinished && helper != null);

            void Finish(Texture? texture)
            {
                picture = texture;
                isFinished = true;
            }
        }

        if (picture != null)
        {
            Image.IsEnabled = true;
            Image.Sprite = new Sprite(picture);
        }
        PerformDownloadCompleteCallback(picture != null);
    }

    private void PerformDownloadCompleteCallback(bool isSuccess)
    {
        if (Debug.enabled)
            Debug.Log($"[UICdnImage] download complete : {isSuccess}, url = {FullAddress}");
        _loadSucc = isSuccess;
        Image?.Owner.Active = isSuccess;
        _onDownloadComplete?.Invoke(isSuccess);
        this.Get<CircleImage>()?.RefreshImageShader();
    }
}
