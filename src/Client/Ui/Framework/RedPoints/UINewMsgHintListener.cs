using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;
using glib;
using Pbdef;
using static NewMsgHintDataPopulator;

/// <summary>
/// Shows a red point while any of the hints that it watches is set. An entry that leads to several others watches all of theirs.
/// The operations that change what is watched do not count anew; <see cref="ActiveInspection"/> does.
/// </summary>
public sealed class UINewMsgHintListener : Component
{
    private const string PictureFolder = "ArtRes/Common/";

    public MsgHintType _msgHintType;

    /// <summary>The marker.</summary>
    public SceneObject? _objHintImage;

    /// <summary>A click on it tells the server that the main hint has been read.</summary>
    public Button? _buttonMarkAsRead;

    /// <summary>The main hint type; 0 for none.</summary>
    public int _hintType;
    public int[] _additionalHintTypes = [];
    public bool clickButtonAutoSendMsg = true;

    /// <summary>Custom keys of a template are counted, but watched only once an operation has set them.</summary>
    public string? _customHintKey;

    /// <inheritdoc cref="_customHintKey"/>
    public List<string> _customHintTypes = [];

    /// <summary>Whether the marker stays as it is until the player has reached the level <see cref="campaginCondition"/>.</summary>
    public bool checkCampaginCondition;
    public uint campaginCondition;

    /// <summary>Gets the sum of the watched hints when it changes.</summary>
    [NotAuthored]
    public Action<uint>? OnNewMsgHintChanged;

    private readonly List<int> _allTypes = [];
    private uint _currentValue;
    private Vector2 _initHintImgAnchorPos;
    private RectTransform? _initHintRect;
    private Image? redPointImage;

    // The picture that the marker's kind has called for last.
    private string? _loadedPath;

    private static GDataSystem Store => G.S.DataSystem;

    private bool IsLocked =>
        checkCampaginCondition && Store.Get(UserDataKey.campaign_Id) is uint level and not 0 && level < campaginCondition;

    public override void Created()
    {
        if (clickButtonAutoSendMsg)
            _buttonMarkAsRead?.Clicked.Add(OnButtonMarkAsRead);

        // A script may have added types while the object was still inactive.
        if (_hintType != 0)
            SetEnumTypesKeyAndAddListener(_hintType);
        Array.ForEach(_additionalHintTypes, SetEnumTypesKeyAndAddListener);

        if (_objHintImage != null)
        {
            _initHintRect = _objHintImage.Transform as RectTransform;
            _initHintImgAnchorPos = _initHintRect?.AnchoredPosition ?? default;
            _objHintImage.Active = false;
        }

        DetectDataChanged();
    }

    public override void Destroying() => Dispose();

    public override void Discarded() => Dispose();

    /// <summary>Replaces the main type.</summary>
    public void SetEnumTypeKeyAndAddListener(int type)
    {
        if (type == 0)
            return;

        if (_hintType != 0 && _allTypes.Remove(_hintType))
            Unwatch(MakeTypeKey(_hintType));
        _hintType = type;
        SetEnumTypesKeyAndAddListener(type);
    }

    /// <summary>Adds a further type.</summary>
    public void SetEnumTypesKeyAndAddListener(int type)
    {
        if (_allTypes.Contains(type))
            return;

        _allTypes.Add(type);
        Watch(MakeTypeKey(type));
    }

    /// <summary>Replaces the single custom key.</summary>
    public void SetCustomKeyAndAddListener(string? key)
    {
        if (key == _customHintKey)
            return;

        if (!string.IsNullOrEmpty(_customHintKey))
            Unwatch(MakeCustomHintKey(_customHintKey));
        _customHintKey = key;
        if (!string.IsNullOrEmpty(key))
            Watch(MakeCustomHintKey(key));
    }

    /// <summary>Adds a further custom key, unless the single one is among them.</summary>
    public void SetCustomKeyTypesAndAddListener(string? key)
    {
        if (string.IsNullOrEmpty(key) || _customHintTypes.Exists(known => known == key || known == _customHintKey))
            return;

        _customHintTypes.Add(key);
        Watch(MakeCustomHintKey(key));
    }

    /// <summary>Watches nothing any more, custom keys included.</summary>
    public void CleanEnumTypes()
    {
        _allTypes.ForEach(type => Unwatch(MakeTypeKey(type)));
        _allTypes.Clear();
        _hintType = 0;
        CleanCustomKeyTypes();
    }

    public void CleanCustomKeyTypes()
    {
        SetCustomKeyAndAddListener("");
        _customHintTypes.ForEach(key => Unwatch(MakeCustomHintKey(key)));
        _customHintTypes.Clear();
    }

    public void SetCampaginCondtionValue(uint value) => campaginCondition = value;

    public void ActiveInspection() => DetectDataChanged();

    /// <summary>The value of the first hint that is set; 0 when none is.</summary>
    public uint GetCurrentHintKeyValue()
    {
        uint first = Values().FirstOrDefault(value => value != 0);
        if (first == 0)
            _currentValue = 0;
        return first;
    }

    public void SetRedPointDisplayState(bool isShow)
    {
        if (_objHintImage == null)
            return;

        _objHintImage.Active = isShow;
        if (isShow && (redPointImage ??= _objHintImage.Get<Image>()) is { } image)
            ShowPicture(image);
    }

    /// <summary>The marker takes the new look when it is shown next.</summary>
    public void SetNewMsgHintType(MsgHintType msgHintType) => _msgHintType = msgHintType;

    public void RefreshNewMsgHintType(MsgHintType msgHintType)
    {
        if (msgHintType == _msgHintType)
            return;

        _msgHintType = msgHintType;
        DetectDataChanged();
    }

    public void SetRedPointAnchorPos(Vector2 anchorPos) => _initHintRect?.AnchoredPosition = anchorPos;

    public void ResetRedPointAnchorPos() => SetRedPointAnchorPos(_initHintImgAnchorPos);

    /// <summary>Afterwards it shows and sends nothing. The button loses all its click listeners.</summary>
    public void Dispose()
    {
        CleanEnumTypes();
        _buttonMarkAsRead?.Clicked.RemoveAll();
        _objHintImage = null;
        _initHintRect = null;
        redPointImage = null;
        _buttonMarkAsRead = null;
        _additionalHintTypes = [];
        _currentValue = 0;
        OnNewMsgHintChanged = null;
    }

    private static uint ValueOf(string key) => Store.Get(key) switch
    {
        null => 0,
        ComplexNewMsgHintItem => 1,
        var count => (uint)count,
    };

    private IEnumerable<uint> Values()
    {
        foreach (int type in _allTypes)
            yield return ValueOf(MakeTypeKey(type));
        if (!string.IsNullOrEmpty(_customHintKey))
            yield return ValueOf(MakeCustomHintKey(_customHintKey));
        foreach (string key in _customHintTypes)
            yield return ValueOf(MakeCustomHintKey(key));
    }

    private void Watch(string key) => Store.AddDataChangeListener(key, OnHintDataChanged);

    private void Unwatch(string key) => Store.RemoveDataChangeListener(key, OnHintDataChanged);

    private void OnHintDataChanged(object? value) => DetectDataChanged();

    private void DetectDataChanged()
    {
        if (IsLocked)
            return;

        uint before = _currentValue;
        _currentValue = Values().Aggregate(0u, static (sum, value) => sum + value);
        SetRedPointDisplayState(_currentValue != 0);

        // This runs inside the parse of the player's data, which a failing script must not cut short.
        if (_currentValue != before)
            Guarded.Run(OnNewMsgHintChanged, _currentValue, this);
    }

    private void ShowPicture(Image image)
    {
        image.Material = null;
        string? picture = _msgHintType switch
        {
            MsgHintType.NormalRedPoint => "hongdian",
            MsgHintType.NewPoint => "point_new",
            MsgHintType.UpPoint => "point_up",
            _ => null,
        };

        // What still loads would come over the picture that shows until then.
        string? loading = image.Get<GraphicSetter>()?.LoadingPath;
        if (picture == null)
        {
            // A custom point's own picture is loaded by a script, and may come.
            if (loading != null && loading == _loadedPath)
                GraphicSetter.UnLoadSetter(image.Owner);
        }
        else if (loading != null || image.Sprite == null || image.Sprite.Name != picture)
        {
            _loadedPath = PictureFolder + picture;
            GraphicSetter.UnLoadSetter(image.Owner);
            GraphicSetter.SetImageBySetter(_loadedPath, image, true, null);
        }
    }

    private void OnButtonMarkAsRead()
    {
        if (_hintType != 0 && _currentValue != 0)
            G.S.CommunicationSystem.SendMessage(new NewMsgHintMarkAsReadReq { HintType = (uint)_hintType });
    }
}
