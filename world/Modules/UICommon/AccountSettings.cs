/// <summary>The foot of the settings: the player's name and the way out. On the login page the window ends above it.</summary>
public sealed class AccountSettings
{
    public SceneObject sceneObject = null!;
    public RectTransform window = null!;
    public InputField name = null!;
    public Text number = null!;
    public Button rename = null!;
    public Button logOut = null!;

    public void OnCreate()
    {
        // Without a stored uid, or with a value of another type, the method ends early and no
        // handler is attached.
        if (G.S.DataSystem.Get(UserDataKey.uid) is not ulong uid)
        {
            // The height is read while the object is still active; only Y changes.
            window.SizeDelta = window.SizeDelta with { Y = window.SizeDelta.Y - ((RectTransform)sceneObject.Transform).Rect.Height };
            sceneObject.Active = false;
            return;
        }

        name.Content = Global.userData.Nick_name ?? "";
        number.Content = $"ID {uid}";
        name.Submitted.Add(_ => Rename());
        rename.Clicked.Add(Rename);
        logOut.Clicked.Add(() => EventCenter.Invoke(EventNames.Logout));
    }

    /// <summary>
    /// Enter in the field and the button both end here. The request carries the text as it stands
    /// at that moment, and the tip waits for the callback.
    /// </summary>
    private void Rename() => ServerRequests.Ask<PropertyChangeNameRsp>(
        new PropertyChangeNameReq { NewName = name.Content },
        _ => GlobalScrollingTips.Instance.ShowTips(Language.GetText("Settings.Renamed")));
}
