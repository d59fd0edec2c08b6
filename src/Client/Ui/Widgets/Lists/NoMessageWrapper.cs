using System.Collections;
using System.Numerics;
using Engine;
using Engine.Scene;

/// <summary>
/// The placeholder of an empty list: a picture over a few words, both loaded when it is first shown. It hides itself when it is
/// created, so show it after that.
/// </summary>
public sealed class NoMessageWrapper : Component
{
    public const string BubblePath = "NoMessage/NoMessage";

    /// <summary>Followed by a <see cref="PictureType"/>.</summary>
    public const string PicturePath = "NoMessage/Spine_";

    public PictureType pictureType;
    public TextBgType textBgType;
    public string? languageKey;

    private GameAssetRequest? request, spineRequest;

    [Authored]
    private NoMessage? noMessage;

    [Authored]
    private string? message;

    public enum PictureType { MailBox, Fish }

    public enum TextBgType { Light, Dark }

    public override void Created()
    {
        if (!string.IsNullOrEmpty(languageKey))
        {
            Translate();
            Language.Changed += Translate;
        }

        if (noMessage != null)
            LoadAnew();
        Owner.Active = false;
    }

    // Not only the first time: hiding it ends a load that is under way.
    public override void Enabled() => RunRoutine(Load());

    public override void Destroying()
    {
        Language.Changed -= Translate;
        request?.Unload();
        spineRequest?.Unload();
    }

    /// <summary>Takes the place of the key's text.</summary>
    public void SetText(string? text)
    {
        Language.Changed -= Translate;
        Show(text);
    }

    /// <summary>What a copy has taken over may go with its model, which has loaded it.</summary>
    private void LoadAnew()
    {
        DestroyNow(noMessage!.Owner);
        noMessage = null;
        IsEnabled = true;
    }

    private void Translate() => Show(Language.GetText(languageKey));

    private void Show(string? text)
    {
        message = text;
        noMessage?.SetText(message, textBgType);
    }

    private IEnumerator Load()
    {
        yield return null;
        spineRequest ??= GameAssets.LoadAsync<SceneObject>(PicturePath + pictureType);
        yield return spineRequest;
        request ??= GameAssets.LoadAsync<SceneObject>(BubblePath);
        yield return request;
        if (noMessage != null || request.asset is not SceneObject bubble)
            yield break;

        noMessage = Copy(bubble, Transform).Get<NoMessage>()!;
        Show(message);
        if (spineRequest.asset is SceneObject picture)
            Copy(picture, noMessage.spine);

        noMessage.textFrame.AnchoredPosition = new Vector2(0, pictureType == PictureType.MailBox ? -238 : -148);
        IsEnabled = false;
    }
}
