using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// The entry to a part of the game that may still be locked. The scripts grey or hide it; until they open it, a click is only reported.
/// </summary>
public sealed class GuideActionModeItem : Component
{
    private const int Open = -1, Greyed = 0, Hidden = 1, AlsoGreyed = 2;

    /// <summary>Announces itself whenever it is enabled.</summary>
    public bool IsTriggeredBySelf = true;
    public int SystemIniteId;

    /// <summary>What is greyed or hidden.</summary>
    public SceneObject? SystemControllObj;
    public Button? SystemControllClickBtn;

    /// <summary>Skeletons within the entry, and the materials that they get back when it opens.</summary>
    public SceneObject? targetSceneObjectSpine1, targetSceneObjectSpine2;
    public Material? targetSceneObjectSpineMat1, targetSceneObjectSpineMat2;

    /// <summary>Told the present state before each request to change it.</summary>
    public Action<int>? OnSystemStateChanged;

    private Action? realBtnCall;

    // These and the state are copied together with the look that they describe, so that a copy can undo it.
    [Authored]
    private Color _greyColor = Color.White;

    [Authored]
    private bool _isColorDue;

    /// <summary>-1 open, 0 and 2 greyed, 1 hidden.</summary>
    [Authored]
    public int CurrentInitialState { get; private set; } = Open;

    public bool HadOpened { get; private set; }

    public override void Created() => ObjectUtils.AddButtonClickListenerSafe(SystemControllClickBtn, OnClick);

    public override void Enabled()
    {
        ApplyDueColor();
        if (IsTriggeredBySelf)
            CheckSystemOpenItem();
    }

    public override void Destroying()
    {
        EventCenter.Invoke(EventNames.SystemGuideUnActiveModule, SystemIniteId);
        SystemControllClickBtn?.Clicked.RemoveAll();
        realBtnCall = null;
        OnSystemStateChanged = null;
        SystemControllClickBtn = null;
        SystemControllObj = targetSceneObjectSpine1 = targetSceneObjectSpine2 = null;
        targetSceneObjectSpineMat1 = targetSceneObjectSpineMat2 = null;
    }

    /// <summary>Asks the scripts for the entry's state.</summary>
    public void CheckSystemOpenItem()
    {
        if (SystemGuideManager.isActiveGuide)
            EventCenter.Invoke(EventNames.SystemGuideActiveModule, this);
    }

    public void CheckSystemOpenItem(Color greyColor)
    {
        _greyColor = greyColor;
        CheckSystemOpenItem();
    }

    public void SetIniteState(int initialState)
    {
        OnSystemStateChanged?.Invoke(CurrentInitialState);
        if (initialState == CurrentInitialState || SystemControllObj == null)
            return;

        int before = CurrentInitialState;
        CurrentInitialState = initialState;
        if (initialState is not (Greyed or Hidden or AlsoGreyed))
            return;

        // Opening undoes the last look only, so the one before must go now.
        ShowLook(before, isLocked: false);
        ShowLook(CurrentInitialState, isLocked: true);
    }

    public void RemoveIniteState()
    {
        OnSystemStateChanged?.Invoke(CurrentInitialState);
        if (CurrentInitialState == Open)
            return;

        // An entry that is shown again announces itself, and must be open by then.
        int before = CurrentInitialState;
        CurrentInitialState = Open;
        HadOpened = true;
        ShowLook(before, isLocked: false);
        EventCenter.Invoke(EventNames.SystemGuideActionOpen, SystemIniteId);
    }

    /// <summary>Sets what a click does once the entry is open.</summary>
    public void AddControllClickBtnListener(Action? call) => realBtnCall = call ?? realBtnCall;

    /// <summary>Any call removes the one that was set.</summary>
    public void RemoveControllClickBtnListener(Action? call) => realBtnCall = call == null ? realBtnCall : null;

    public void SetBtnInteractable(bool interactable)
    {
        if (SystemControllClickBtn != null)
            SystemControllClickBtn.Interactable = interactable;
    }

    private void OnClick()
    {
        if (CurrentInitialState == Open)
            realBtnCall?.Invoke();
        else
            EventCenter.Invoke(EventNames.SystemGuideUnOpenTip, SystemIniteId);
    }

    private void ShowLook(int state, bool isLocked)
    {
        if (SystemControllObj == null)
            return;

        if (state is Greyed or AlsoGreyed)
        {
            SetGrey(SystemControllObj, isLocked);
        }
        else if (state == Hidden)
        {
            SystemControllObj.Active = !isLocked;
            ApplyDueColor();
        }
    }

    /// <summary>Colour reaches only what is shown, so an entry that changed out of sight gets its own when it comes back.</summary>
    private void ApplyDueColor()
    {
        if (_isColorDue && SystemControllObj is { ActiveInScene: true })
            SetGrey(SystemControllObj, CurrentInitialState is Greyed or AlsoGreyed);
    }

    private void SetGrey(SceneObject root, bool isGrey)
    {
        _isColorDue = !root.ActiveInScene;
        if (targetSceneObjectSpine1 != null)
        {
            if (isGrey)
                RememberMaterials(targetSceneObjectSpine1, targetSceneObjectSpine2);
            Utils.SetBtnSceneObjectGreyStateChildWithSpine(
                root, isGrey, targetSceneObjectSpine1, targetSceneObjectSpineMat1, targetSceneObjectSpine2, targetSceneObjectSpineMat2);
        }
        else if (_greyColor != Color.White)
        {
            Utils.SetGreyStatusRecursivelyWithGreyColor(root, colorful: !isGrey, isGrey ? _greyColor : Color.White);
        }
        else
        {
            Utils.SetGreyStatusRecursively(root, colorful: !isGrey);
        }
    }

    private void RememberMaterials(SceneObject first, SceneObject? second)
    {
        targetSceneObjectSpineMat1 ??= Utils.GetSpineMaterialToSpineObj(first);
        if (second != null)
            targetSceneObjectSpineMat2 ??= Utils.GetSpineMaterialToSpineObj(second);
    }
}
