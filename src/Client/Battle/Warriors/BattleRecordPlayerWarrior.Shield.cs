using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Pbdef;

// The shield: points, a bar, and an effect that is loaded when the first points come.
public partial class BattleRecordPlayerWarrior
{
    private BuffSpineProperty? currentShield;
    private BattleRecordWarriorBlood? currentShieldBlood;
    private RoutineHandle? createShieldCortinue;
    private int currentShieldHp;
    private int maxShieldHpDetla;

    public int CurrentShieldHp => currentShieldHp;

    /// <summary>The points at which the shield's bar is full.</summary>
    public void InitShieldMaxHp(int initDetla) => maxShieldHpDetla = initDetla;

    /// <summary>Adds points, or takes them and with the last one breaks the shield.</summary>
    public void ControlShield(int shieldDetla)
    {
        long points = (long)currentShieldHp + shieldDetla;
        if (points < 1)
        {
            RemoveShield(showShieldBloodChange: true);
            return;
        }

        currentShieldHp = (int)Math.Min(points, int.MaxValue);
        if (!IsDead)
            createShieldCortinue ??= RoutineProxy.Start(LoadShield());
        ObjectUtils.SetSceneObjectActiveStateSafe(true, currentShield);
        ActiveShieldBlood(true);
        ShowShieldChange(shieldDetla);
        if (maxShieldHpDetla > 0 && currentShieldBlood != null)
            currentShieldBlood.RefreshValue((float)currentShieldHp / maxShieldHpDetla);
    }

    /// <param name="showShieldBloodChange">Whether the points that it still had are shown as lost.</param>
    public void RemoveShield(bool showShieldBloodChange)
    {
        if (showShieldBloodChange)
            ShowShieldChange(-currentShieldHp);
        RoutineProxy.Stop(createShieldCortinue);
        Destroy(currentShield?.Owner);
        ActiveShieldBlood(false);
        createShieldCortinue = null;
        currentShield = null;
        currentShieldHp = 0;
        maxShieldHpDetla = 0;
    }

    private IEnumerator LoadShield()
    {
        yield return CopyEffect(BattleDataSystemUtils.BuffShieldResPath, OnShieldLoadComplete);
    }

    private void OnShieldLoadComplete(GameAssetRequest request, SceneObject? copy)
    {
        if (!IsDead)
        {
            currentShield = Attach(request, copy, RolePoints.Down, isBehind: false);
            return;
        }

        // Loaded anew for a gain in the next life.
        ObjectUtils.DisposeGameAssetAndObj(request, copy);
        createShieldCortinue = null;
    }

    private void ActiveShieldBlood(bool active)
    {
        if (active && currentShieldBlood == null && AddToBars(shieldBloodTemplate) is { } bar)
        {
            (bar.Transform as RectTransform)?.AnchoredPosition = BattleDataSystemUtils.ShieldRectInitPos;
            currentShieldBlood = bar.Get<BattleRecordWarriorBlood>();
        }
        ObjectUtils.SetSceneObjectActiveStateSafe(active, currentShieldBlood);
    }

    private void ShowShieldChange(int points)
    {
        BattleRecordPlayerDamageTextManager? texts = BattleRecordPlayerTimelineContext.TextManager;
        if (texts != null)
            texts.PreformWarriorHpChange(this, points, DamageTextType.Blue, false, NormalBattleStepAttackMode.NbsattkModeNormal);
    }
}
