namespace Engine.Scene;

/// <summary>A named node of the scene: one transform, which gives it its place in the tree, and any number of other components.</summary>
public sealed class SceneObject : EngineObject
{
    public const string NoTag = "Untagged";

    private static readonly Stack<List<Component>> SpareLists = new();
    private static int _authoringScopes;

    // Replaced, never changed, so that a loop over it survives whatever its hooks do.
    private Component[] _components;
    private bool _isActive = true;

    public SceneObject(string name = "Object", params Type[] components)
        : this(name, isTemplate: _authoringScopes > 0, hasRect: Array.IndexOf(components, typeof(RectTransform)) >= 0)
    {
        RefreshState();
        foreach (Type type in components)
            Add(type);
    }

    /// <summary>Makes an object that is not yet active in the scene; no hook runs before <see cref="RefreshState()"/>.</summary>
    internal SceneObject(string name, bool isTemplate, bool hasRect, Transform? parent = null, LoadedScene? scene = null)
    {
        Name = name;
        IsTemplate = isTemplate;
        Transform = hasRect ? new RectTransform() : new Transform();
        Transform.AttachTo(this, 0);
        _components = [Transform];
        Transform.Link(parent, isTemplate || parent is not null ? null : scene ?? SceneLoader.Active);
    }

    public Transform Transform { get; private set; }

    /// <summary>The object's own flag. A change runs the hooks of everything it concerns inside the call.</summary>
    public bool Active
    {
        get => _isActive;
        set
        {
            if (_isActive != value && !IsDestroyed)
            {
                _isActive = value;
                Transform.NotifySiblingsChanged();
                RefreshState();
            }
        }
    }

    /// <summary>Whether it and everything above it is active, in a scene.</summary>
    public bool ActiveInScene { get; private set; }

    public int Layer
    {
        get;
        set
        {
            if (field != value && value is >= 0 and < SceneLayers.Most)
            {
                field = value;
                Transform.HierarchyVersion++;
            }
        }
    }

    /// <summary>The layer by its name in the project settings; an unknown name is logged and changes nothing.</summary>
    public string LayerName
    {
        get => SceneLayers.NameOf(Layer);
        set
        {
            int layer = SceneLayers.NumberOf(value);
            if (layer < 0)
                GameConsole.Warning($"There is no layer named \"{value}\".", this);

            Layer = layer;
        }
    }

    public string Tag { get; set; } = NoTag;

    /// <summary>Null for a template.</summary>
    public LoadedScene? Scene => Transform.Root.SceneOfRoot;

    /// <summary>A template belongs to no scene and no hook ever runs on it; it is there to be copied.</summary>
    public bool IsTemplate { get; private set; }

    /// <summary>How often it has become active in the scene. Unlike a hook, this also tells a component that is disabled.</summary>
    internal int Activations { get; private set; }

    /// <summary>The components in the order of adding, the transform first.</summary>
    internal ReadOnlySpan<Component> Components => _components;

    /// <summary>Like <see cref="ActiveInScene"/>, but it holds in templates too.</summary>
    internal bool ActiveInTree { get; private set; }

    internal bool IsEnding { get; set; }

    internal static bool IsAuthoring => _authoringScopes > 0;

    /// <summary>Until the result is disposed, new objects and copies are templates: the way to build a tree that is to be saved.</summary>
    public static IDisposable Authoring() => new AuthoringScope();

    /// <summary>The first active object with that name, or at the end of that path of names joined by "/".</summary>
    public static SceneObject? Find(string nameOrPath) => SceneSearch.Find(nameOrPath);

    /// <summary>The first such component on an active object.</summary>
    public static T? FindFirst<T>()
        where T : class => SceneLoader.AllRoots().Select(root => root.GetBelow<T>()).FirstOrDefault(found => found is not null);

    /// <summary>Every such component on active objects.</summary>
    public static T[] FindAll<T>()
        where T : class => [.. SceneLoader.AllRoots().SelectMany(root => root.GetAllBelow<T>())];

    public T Add<T>()
        where T : Component => (T)Add(typeof(T));

    /// <summary>Adds a component; on an active object its <c>Created</c> and <c>Enabled</c> run inside the call.</summary>
    public Component Add(Type type)
    {
        Component component = AddSilently(type);
        component.RunDueHooks();
        return component;
    }

    /// <summary>A component on a new object of its own, which survives the loading and unloading of scenes.</summary>
    public static T CreateKept<T>(string name)
        where T : Component
    {
        var owner = new SceneObject(name);
        owner.KeepAcrossScenes();
        return owner.Add<T>();
    }

    /// <summary>Lets the top-level ancestor and all below it survive the loading and unloading of scenes.</summary>
    public void KeepAcrossScenes()
    {
        if (!IsTemplate && !IsDestroyed)
            Transform.Root.MoveToScene(SceneLoader.Kept);
    }

    /// <summary>Runs <c>Enabled</c> of every live component again.</summary>
    public void RepeatEnabled()
    {
        foreach (Component component in _components)
            component.RepeatEnabledHook();
    }

    /// <summary>Ends the routines of all its components.</summary>
    public void EndRoutines()
    {
        foreach (Component component in _components)
            component.EndRoutines();
    }

    internal Component AddSilently(Type type)
    {
        if (type == typeof(Transform))
            return Transform;

        if (type == typeof(RectTransform))
            return EnsureRectTransform();

        var componentClass = ComponentClass.Of(type);
        if (componentClass.NeedsRectTransform)
            EnsureRectTransform();

        Component component = componentClass.Construct(this);
        if (IsDestroyed)
        {
            DestroyNow(component);
        }
        else
        {
            _components = [.. _components, component];
        }

        return component;
    }

    internal void Remove(Component component) => _components = Array.FindAll(_components, other => !ReferenceEquals(other, component));

    /// <summary>Sets the own flag of an object that is still being built.</summary>
    internal void SetActiveSilently(bool active) => _isActive = active;

    /// <summary>Brings the flags of the whole tree up to date, and only then runs the hooks that follow from them.</summary>
    internal void RefreshState() => RefreshState([this]);

    internal static void RefreshState(ReadOnlySpan<SceneObject> roots)
    {
        List<Component> concerned = SpareLists.TryPop(out List<Component>? spare) ? spare : [];
        foreach (SceneObject root in roots)
            root.RefreshFlags(concerned);

        Transform.HierarchyVersion++;
        foreach (Component component in concerned)
            component.RunDueHooks();

        concerned.Clear();
        SpareLists.Push(concerned);
    }

    internal override void RunDestruction() => Destruction.DestroyTree(this);

    internal void FinishDestruction()
    {
        if (IsDestroyed)
            return;

        SetDestroyed();
        ActiveInScene = false;
        ActiveInTree = false;
        foreach (Component component in _components)
        {
            if (!component.IsDestroyed)
            {
                component.SetDestroyed();
                component.ReleaseResources();
            }
        }

        Transform.LeaveTree();
    }

    private void RefreshFlags(List<Component> concerned)
    {
        SceneObject? parent = Transform.Parent?.Owner;
        bool isTemplate = parent?.IsTemplate ?? IsTemplate;
        bool activeInTree = _isActive && (parent?.ActiveInTree ?? true);
        if (isTemplate == IsTemplate && activeInTree == ActiveInTree)
            return;

        IsTemplate = isTemplate;
        ActiveInTree = activeInTree;
        if (!ActiveInScene && activeInTree && !isTemplate)
            Activations++;
        ActiveInScene = activeInTree && !isTemplate;
        concerned.AddRange(Components[1..]);
        concerned.Add(Transform);
        foreach (Transform child in Transform.Children)
            child.Owner.RefreshFlags(concerned);
    }

    private RectTransform EnsureRectTransform()
    {
        if (Transform is RectTransform existing)
            return existing;

        Transform plain = Transform;
        var rect = new RectTransform();
        rect.AttachTo(this, 0);
        if (IsDestroyed)
        {
            rect.SetDestroyed();
            return rect;
        }

        Transform = rect;
        _components = [rect, .. Components[1..]];
        rect.TakePlaceOf(plain);
        plain.EndLife();
        plain.SetDestroyed();
        return rect;
    }

    private sealed class AuthoringScope : IDisposable
    {
        private bool _isOpen = true;

        public AuthoringScope() => _authoringScopes++;

        public void Dispose()
        {
            _authoringScopes -= _isOpen ? 1 : 0;
            _isOpen = false;
        }
    }
}
