/*
 * Runs a set of skeleton and effect helpers, some at the start and the others through public
 * methods. Mirrored passes and the choice of figure follow counters kept between calls. Drops come
 * from two pools and a manager of copies, stand together on one shelf, and go back all at once
 * when the shelf is full.
 */
using Engine.Skeletons;

/// <summary>Calls the small helpers for skeletons and effects as a screen's script would.</summary>
public sealed class ModelsDemo : ScriptComponent
{
    private const int MostDrops = 9;

    public BattleRecordPlayerWarriorSpineAnimationManager OnePass = null!;

    /// <summary>The numbers of their models, as texts.</summary>
    public string[] Figures = [];
    public SkeletonGraphic Named = null!;
    public BattleRecordPlayerRole Role = null!;
    public SceneObject Caster = null!;
    public Text CastReport = null!;
    public RoleWarrior Model = null!;
    public uint ModelId;
    public PanelDragControl Drawer = null!;

    /// <summary>The window, the panel and its companion.</summary>
    public SceneObject[] DrawerParts = [];
    public RectTransform Shelf = null!;
    public SceneObject Unpooled = null!;

    /// <summary>
    /// Each drop is kept with the method that takes it back, because the three sources have
    /// different ones.
    /// </summary>
    private readonly List<(SceneObject Drop, Action<SceneObject> GiveBack)> _drops = [];
    private int _figure, _passes;

    public override void OnStart()
    {
        Role.SetupRole(null);
        Drawer.InitDragProperty(1, null, null, DrawerParts[0], DrawerParts[1], DrawerParts[2]);
        Drawer.CanDrag = true;
        Model.AddClickEvent(PointerEventKind.Click, () => Model.PlayAnimation(RoleActionAniNames.ATTACK, loop: false));
        // The drag controller is handed over only when the set-up reports completion; doing it
        // right after the call would count on EventAssistor being there already.
        Model.SetUpRoleNotEffects(
            ModelId, 1, RoleActionAniNames.IDLE, isFilp: false, complete: () => Model.EventAssistor!.DragEventController = Drawer);
        PlayOnePass();
        Drop();
    }

    /// <summary>Every other one is mirrored.</summary>
    public void PlayOnePass()
    {
        OnePass.SetAutoReverse(_passes % 2 == 1);
        OnePass.PlayNewAnimation(Named.Data, RolePoints.Down);
        _passes++;
    }

    public void LoadNextFigure()
    {
        // Loads first and steps on afterwards, so three figures come as 0, 1, 2 and 0 again.
        // Figures must not be empty.
        SpineHelper.LoadAssets(Named, Figures[_figure], skin: null);
        _figure = (_figure + 1) % Figures.Length;
    }

    public void CastAndGo()
    {
        CastReport.Content = "The healer casts.";
        // Creating the object is enough to start the skill, so no reference is kept here.
        _ = new SpineObjProperty(
            Caster, false, RoleActionAniNames.SKILL_2, playCompleteAutoDisactive: true, () => CastReport.Content = "The healer has gone.");
    }

    public void Drop()
    {
        // Each call adds three drops, so the count runs 0, 3, 6, 9 and meets the limit exactly.
        // MostDrops must stay a multiple of three, or this test would be stepped over.
        if (_drops.Count == MostDrops)
            TakeAllBack();

        BattleRecordEffectsManager pools = BattleRecordEffectsManager.Instance!;
        BattleRecordEngineParticleManager copies = BattleRecordEngineParticleManager.Instance;
        Shelve(pools.RetriveNormalParticleObj()!, pools.RecycleNormalParticleObj);
        Shelve(pools.RetriveCurveParticleObj()!, pools.RecycleCurveParticleObj);
        Shelve(copies.RetriveParticleObj(Unpooled)!, copies.RecyleParticleObj);
    }

    public void TakeAllBack()
    {
        foreach (var (drop, giveBack) in _drops)
        {
            // A drop shows one more look each time it appears.
            Array.ForEach(drop.Get<BattleRecordDropItem>()!.boxObj!, look => look!.Active = false);
            giveBack(drop);
        }
        // Forgets the drops, so that the next round does not give them back twice.
        _drops.Clear();
    }

    private void Shelve(SceneObject drop, Action<SceneObject> giveBack)
    {
        drop.Transform.SetParent(Shelf, keepWorld: false);
        drop.Active = true;
        _drops.Add((drop, giveBack));
    }
}
