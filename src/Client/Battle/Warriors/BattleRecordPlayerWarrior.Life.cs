// HP, death and return to life. A positive change heals.
public partial class BattleRecordPlayerWarrior
{
    private BattleRecordWarriorBlood? currentBlood;
    private int _maxHp;
    private int _currentHp;
    private bool notDied;

    /// <summary>The death has been played.</summary>
    private bool isDied;

    public enum WarriorState
    {
        Alive,
        Died,

        /// <summary>It goes on acting although its HP may have run out.</summary>
        Soul,
    }

    public WarriorState CurrentWarriorState { get; private set; }

    public int CurrentHp => _currentHp;

    public int MaxHp => _maxHp;

    private protected override bool ShowsBlood => CurrentWarriorState == WarriorState.Alive;

    private bool IsDead => CurrentWarriorState == WarriorState.Died;

    /// <summary>A soul counts as alive.</summary>
    public bool IsAlive() => !IsDead;

    /// <summary>Makes the warrior proof against the blows of skills.</summary>
    public void SetNotCalcState(bool isNotDied) => notDied = isNotDied;

    public void SetInitHp(int maxHp, int initHp)
    {
        _maxHp = maxHp;
        ShowHp(initHp);
    }

    public void RefreshHp(uint currentHp) => ShowHp(ToHp(currentHp));

    /// <summary>Changes the bar alone.</summary>
    public void RefreshHpUI(int total, int current)
    {
        if (currentBlood != null)
            currentBlood.RefreshHpUI(total, current);
    }

    /// <summary>The blow of a skill. It does not kill: <see cref="CheckCanDied"/> does, after the last one.</summary>
    public void PreformHpChange(int hpDamage, BattleRecordPlayerWarrior? attacker = null, int startAt = 0)
    {
        if (notDied || CurrentWarriorState != WarriorState.Alive)
            return;
        ChangeHp(hpDamage);
        EventCenter.Invoke(BattleDataSystemUtils.BattleHpDamageChangedHero, this);
    }

    /// <summary>A change that decides on life and death at once.</summary>
    public void StrightDied(int hpDamage)
    {
        ChangeHp(hpDamage);
        if (_currentHp > 0)
        {
            // A death that still waited in the list would play again after the next blow.
            if (isDied)
                ClearAnimationWeights();
            Revive();
        }
        else if (CurrentWarriorState != WarriorState.Soul)
        {
            Fall();
        }
    }

    /// <summary>Jumps to the HP that the warrior has at the end of a replay.</summary>
    public void RefreshDead(int refreshDamage)
    {
        ShowHp(Clamp(refreshDamage));
        if (_currentHp == 0 && CurrentWarriorState == WarriorState.Alive)
            Fall();
    }

    public void CheckCanDied()
    {
        if (_currentHp < 1 && !IsDead)
            Fall();
    }

    /// <summary>Plays the death of one whose time as a soul has run out.</summary>
    public void CheckCanDiedSoul()
    {
        if (_currentHp < 1 && IsDead)
            Fall();
    }

    /// <summary>Plays the death, once for each life.</summary>
    public void Die()
    {
        if (isDied)
            return;

        isDied = true;
        TellBuffWatchers();
        ClearAllBuffs();
        ClearAnimationWeights();
        ChangeAniState(isStop: false);
        PlayAnimation(RoleActionAniNames.DIE, loop: false);
        PlayWarriorSound(WarriorSoundType.DEATH);
        RemoveShield(showShieldBloodChange: true);
    }

    /// <summary>Comes back as it began the battle.</summary>
    public override void Respawn() => RespawnByHp(ToHp(_warriorRecord?.CurrentHp ?? 0));

    public void RespawnByHp(int hp)
    {
        // The death after the last blow may not have been played yet. It ends the buffs of the former life.
        if (CurrentWarriorState == WarriorState.Alive)
            CheckCanDied();

        base.Respawn();
        if (_warriorRecord != null)
        {
            SetMaterial(WarriorMaterial.Normal);
            SetInitHp(ToHp(_warriorRecord.MaxHp), hp);
            SetContainerUIActive(true);
            ActiveSoulState(false);
        }
        Revive();
    }

    /// <summary>Begins another life with its wave, which enters anew.</summary>
    public void RespawnUsedByLevelFight()
    {
        base.Respawn();
        BeginLife();
        _currentHp = _maxHp;
    }

    /// <summary>Records count HP without a sign; what is too large for us must not turn into a death.</summary>
    internal static int ToHp(uint recorded) => (int)Math.Min(recorded, int.MaxValue);

    private int Clamp(long hp) => (int)Math.Max(Math.Min(hp, _maxHp), 0);

    private void ChangeHp(int change)
    {
        BattleGuildBossDropManager? bar = BattleRecordPlayerTimelineContext.GuildBossDropManager;
        if (change < 0 && IsGuildBoss && bar != null)
            bar.UpdateBloodAndPrizes((uint)-(long)change, recordDamage: true);

        int before = _currentHp;
        ShowHp(Clamp((long)before + change));
        if (_currentHp < before)
            EventCenter.Invoke(BattleEvents.Harmed, this);
    }

    private void ShowHp(int hp)
    {
        _currentHp = hp;
        _testHpText?.Content = $"{hp}";
        RefreshHpUI(_maxHp, hp);
    }

    private void Fall()
    {
        CurrentWarriorState = WarriorState.Died;
        ActiveSoulState(false);
        SetContainerUIActive(false);
        Die();
    }

    private void Revive()
    {
        bool wasAlive = CurrentWarriorState == WarriorState.Alive;
        BeginLife();
        if (!wasAlive)
            EventCenter.Invoke(BattleEvents.Revived, this);
    }

    private void BeginLife()
    {
        CurrentWarriorState = WarriorState.Alive;
        isDied = false;
    }
}
