/*
 * Describes one model for DynamicSpine: where its material and skeleton data are, which animation
 * starts it and which follow. The factories fill in the paths and the usual sequence, and callers
 * can then add follow-ups and handlers before playback. The player reports back through OnPlay and
 * OnAnimationEvent, which pass the news on to whatever handlers are set at that moment.
 */
using Engine.Skeletons;

/// <summary>What a <see cref="DynamicSpine"/> loads and plays.</summary>
public sealed class DynamicSpineConfig(string matPath, string skelPath, string startAniName, bool startLoop)
{
    public const string CommonSpineMatPath = "Common_Reward/Spine_{0}/{0}_Material";
    public const string CommonSpineSkelDataPath = "Common_Reward/Spine_{0}/{0}_SkeletonData";
    public const string DefaultStartAnimation = "chuxian";
    public const string DefaultLoopAnimation = "loop";

    public string materialPath = matPath;
    public string skelDataPath = skelPath;
    public string startAnimationName = startAniName;
    public bool isStartLoop = startLoop;
    public List<SpineAnimationNode> followUpClipList = [];

    private Action? _onPlayCallback;
    private Action<string>? _animationEventHandler;

    /// <summary>For one of the common reward models.</summary>
    public DynamicSpineConfig(string spineName, string startAniName, bool startLoop)
        : this(string.Format(CommonSpineMatPath, spineName), string.Format(CommonSpineSkelDataPath, spineName), startAniName, startLoop)
    {
    }

    /// <summary>The model appears once, and then loops.</summary>
    public static DynamicSpineConfig SpineWithDefaultConfig(string matPath, string skelPath)
    {
        var config = new DynamicSpineConfig(matPath, skelPath, DefaultStartAnimation, startLoop: false);
        config.AddFollowUpAnimation(DefaultLoopAnimation, isLoop: true);
        return config;
    }

    /// <summary>
    /// CreateByName("box") gives "Common_Reward/Spine_box/box_Material" and
    /// "Common_Reward/Spine_box/box_SkeletonData", as the format uses the name twice.
    /// </summary>
    public static DynamicSpineConfig CreateByName(string spineName) =>
        SpineWithDefaultConfig(string.Format(CommonSpineMatPath, spineName), string.Format(CommonSpineSkelDataPath, spineName));

    public void AddFollowUpAnimation(string animationName, bool isLoop) =>
        AddFollowUpAnimation(new SpineAnimationNode { name = animationName, isLoop = isLoop });

    public void AddFollowUpAnimation(SpineAnimationNode node) => followUpClipList.Add(node);

    /// <summary>Called once, when the model begins to play.</summary>
    public void SetOnPlayCallback(Action? callback) => _onPlayCallback = callback;

    public void SetEventHandler(Action<string>? handler) => _animationEventHandler = handler;

    public void OnPlay()
    {
        // The field is emptied before the call, so a callback that sets a new one keeps it for the
        // next OnPlay, and a nested OnPlay does not run the old one again.
        Action? callback = _onPlayCallback;
        _onPlayCallback = null;
        callback?.Invoke();
    }

    /// <summary>
    /// Unlike the play callback, the handler stays set and gets every event; the track entry is
    /// dropped.
    /// </summary>
    public void OnAnimationEvent(TrackEntry trackEntry, string e) => _animationEventHandler?.Invoke(e);
}
