using Engine;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Pbdef;

// The four states that change how a warrior looks and moves: frozen, stunned, turned to stone, and a soul.
public partial class BattleRecordPlayerWarrior
{
    private static readonly Color SoulColor = Color.FromRgb(0x939393, 100 / 255f);

    /// <summary>In the order of their arrival; one that two buffs bring stands here twice.</summary>
    private readonly List<BATTLE_STATE> currentActivedStates = [];
    private readonly StateMaterial _soulMaterial = new(), _freezeMaterial = new();
    private int currentSoulStepCount;

    private enum WarriorMaterial
    {
        Normal,
        Soul,
        Freeze,
    }

    /// <summary>The warrior has acted: as a soul, it has one step less to go.</summary>
    public void CheckSoulStateChanged()
    {
        if (CurrentWarriorState == WarriorState.Soul)
            SetSoulStateStepCount(Math.Max(currentSoulStepCount - 1, 0));
        ActiveSoulState(currentSoulStepCount > 0);
    }

    /// <summary>Begins or ends the first of a buff's states that shows.</summary>
    private void CheckBuffAniState(uint buffId, bool isActive)
    {
        BUFF_CONF? buff = BuffConfigManager.Instance.GetBuffConfById(buffId);
        var state = (BATTLE_STATE)(buff?.Effect.FirstOrDefault(effect => Shows((BATTLE_STATE)effect.StateId))?.StateId ?? 0);
        if (!Shows(state) || (isActive && IsDead && state != BATTLE_STATE.Soul))
            return;

        // The fallen do not change any more, but nothing of this life may be left in the next. One whose time as a soul is over has
        // not fallen yet, and may still be revived.
        ControllCurrentActivedStates(state, isActive);
        if (isActive)
            Begin(state);
        else if (!isDied || state == BATTLE_STATE.Soul)
            End(state);
        EventCenter.Invoke(BattleEvents.StateChanged, new WarriorStateChange(this, state, isActive));

        static bool Shows(BATTLE_STATE state) =>
            state is BATTLE_STATE.Freeze or BATTLE_STATE.Stun or BATTLE_STATE.Petrify or BATTLE_STATE.Soul;
    }

    private void ControllCurrentActivedStates(BATTLE_STATE state, bool isActive)
    {
        if (isActive)
            currentActivedStates.Add(state);
        else
            currentActivedStates.Remove(state);
    }

    private void Begin(BATTLE_STATE state)
    {
        switch (state)
        {
            case BATTLE_STATE.Freeze:
                SetMaterial(WarriorMaterial.Freeze);
                ChangeAniState(isStop: true);
                break;
            case BATTLE_STATE.Petrify:
                ControlWarriorGery(true);
                ChangeAniState(isStop: true);
                break;
            case BATTLE_STATE.Stun:
                StartAni(RoleActionAniNames.STUN, isLoop: true);
                break;
            case BATTLE_STATE.Soul:
                BecomeSoul();
                break;
        }
    }

    private void End(BATTLE_STATE state)
    {
        switch (state)
        {
            case BATTLE_STATE.Freeze:
                SetMaterial(WarriorMaterial.Normal);
                EndHold(otherHold: BATTLE_STATE.Petrify, letsSoulMove: true);
                break;
            case BATTLE_STATE.Petrify:
                ControlWarriorGery(false);
                EndHold(otherHold: BATTLE_STATE.Freeze, letsSoulMove: false);
                break;
            case BATTLE_STATE.Stun:
                RemoveAnimationWeight(RoleActionAniNames.STUN);
                break;
            case BATTLE_STATE.Soul:
                // The end of the step plays the death.
                if (CurrentWarriorState != WarriorState.Alive)
                    CurrentWarriorState = WarriorState.Died;

                // A soul may have stood still although its stone was gone.
                if (!currentActivedStates.Exists(held => held is BATTLE_STATE.Freeze or BATTLE_STATE.Petrify))
                    ChangeAniState(isStop: false);
                break;
        }
    }

    /// <summary>Ice or stone is gone. Of the other hold and a soul, the one that came first decides what follows.</summary>
    private void EndHold(BATTLE_STATE otherHold, bool letsSoulMove)
    {
        BATTLE_STATE first = currentActivedStates.Find(state => state == otherHold || state == BATTLE_STATE.Soul);
        bool isSoul = first == BATTLE_STATE.Soul;
        bool isHeld = first == otherHold || (isSoul && !letsSoulMove);
        if (!isHeld)
            ChangeAniState(isStop: false);
        if (isSoul)
            BecomeSoul();

        // A held model takes no animation, so one who was stunned meanwhile does not show it yet.
        if (!isHeld && currentActivedStates.Contains(BATTLE_STATE.Stun))
            StartAni(RoleActionAniNames.STUN, isLoop: true);
    }

    private void BecomeSoul()
    {
        CurrentWarriorState = WarriorState.Soul;
        SetSoulStateStepCount(BattleDataSystemUtils.soulStateRoundCount);
        SetContainerUIActive(false);
        ActiveSoulState(true);
        SetMaterial(WarriorMaterial.Soul);
        if (isDied)
            RemoveAnimationWeight(RoleActionAniNames.DIE);
        isDied = false;
    }

    private void SetSoulStateStepCount(int targetCount)
    {
        if (containerSoulStateRoot == null)
            return;

        currentSoulStepCount = targetCount;
        Transform markers = containerSoulStateRoot.Transform;
        while (markers.ChildCount < targetCount && soulStateTemplate != null)
            ObjectUtils.InstantiateObjectAndSetToRaw(soulStateTemplate, markers);
        for (int index = 0; index < markers.ChildCount; index++)
            markers.Child(index).Owner.Active = index < targetCount;
    }

    private void ActiveSoulState(bool active) =>
        ObjectUtils.SetSceneObjectActiveStateSafe(active && CurrentWarriorState == WarriorState.Soul, containerSoulStateRoot);

    private void SetMaterial(WarriorMaterial matState)
    {
        if (SkeletonGraphic is not { } graphic)
            return;

        switch (matState)
        {
            case WarriorMaterial.Normal:
                graphic.Color = Color.White;
                graphic.Material = InitMaterial;
                break;
            case WarriorMaterial.Soul:
                _soulMaterial.Get(
                    BattleDataSystemUtils.soulNormalMaterial, BattleDataSystemUtils.soulStateSpineMatPath, SetSoulStateMaterial);
                break;
            case WarriorMaterial.Freeze:
                _freezeMaterial.Get(
                    BattleDataSystemUtils.freezeNormalMaterial, BattleDataSystemUtils.freezeStateSpineMatPath, SetFreezeStateMaterial);
                break;
        }
    }

    private void SetSoulStateMaterial(Material material)
    {
        BattleDataSystemUtils.soulNormalMaterial = material;
        if (Wear(material, BATTLE_STATE.Soul))
            SetColor(SoulColor);
    }

    private void SetFreezeStateMaterial(Material material)
    {
        BattleDataSystemUtils.freezeNormalMaterial = material;
        Wear(material, BATTLE_STATE.Freeze);
    }

    /// <summary>False when the state has ended while its material was loading.</summary>
    private bool Wear(Material material, BATTLE_STATE state)
    {
        if (SkeletonGraphic is not { } graphic || !currentActivedStates.Contains(state))
            return false;
        graphic.Material = graphic.CopyWithOwnTextures(material);
        return true;
    }

    private void ControlWarriorGery(bool isGrey) => SkeletonGraphic?.Material = isGrey
        ? (InitMaterial != null ? new Material(InitMaterial) : UiShaders.NewMaterial(UiShaders.Grey)).WithGrey(true)
        : InitMaterial;

    /// <summary>The material of one state: the one that the battle shares, or else loaded here and held while the warrior lasts.</summary>
    private sealed class StateMaterial
    {
        private RoutineHandle? _load;
        private GameAssetRequest? _request;

        public void Get(Material? shared, string path, Action<Material> wear)
        {
            if (shared == null && _load is null)
                _request ??= GameAssets.TakeIfLoaded(path);
            if ((shared != null ? shared : _request?.asset as Material) is { } ready)
            {
                wear(ready);
                return;
            }

            _load ??= RoutineProxy.Start(ObjectUtils.LoadMaterialRes(path, request =>
            {
                _request?.Unload();
                _request = request;
                if (request.asset is Material loaded)
                    wear(loaded);
            }));
        }

        public void Release()
        {
            RoutineProxy.Stop(_load);
            _request?.Unload();
            _request = null;
        }
    }
}
