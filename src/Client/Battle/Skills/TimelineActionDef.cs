using System.Numerics;

/// <summary>
/// One timed action of a skill package. Frames count from the start of the skill. A "velocity" is an offset from an attach point or
/// anchor; a "bone point" or "bomb point" is the number of a warrior's attach point.
/// </summary>
public sealed partial class TimelineActionDef
{
    // Every kind. Res names the effect template in the package.
    public int Index { get; set; }
    public string Type { get; set; } = "";
    public int StartFrame { get; set; }
    public int EndFrame { get; set; }
    public string Res { get; set; } = "";

    // ChangeParent. Target: 1 the attacker, 2 the defenders. The point is numbered as in BossAnchors.
    public int Target { get; set; }
    public int ChangeParentTargetPoint { get; set; }

    // HpSettlement. An action of the step type, here and below, concerns one defender, each in turn.
    public int HpSettlePercent { get; set; }
    public bool HpSettleIsStepType { get; set; }

    // MoveToOrBack. The target is an EnumTarget, the two types are eases.
    public int MoveTarget { get; set; }
    public bool IsMoveTo { get; set; }
    public int MoveType { get; set; }
    public Vector2 MoveVelocity { get; set; }
    public int MoveBackType { get; set; }

    // DisableByTime, in seconds.
    public float DisableFadeInTime { get; set; }
    public float DisableFadeOutTime { get; set; }

    // ScreenShake
    public Vector2 ShakeStrength { get; set; }
    public int ShakeVibrato { get; set; }

    // EngineParticle
    public bool ParticleIsMove { get; set; }
    public int ParticleStartTarget { get; set; }
    public Vector2 ParticleStartVelocity { get; set; }

    // PlaySpineAnimation
    public string PlayAniName { get; set; } = "";
    public bool IsLoop { get; set; }

    // DefenderDefend
    public int DefendParticleBombPoint { get; set; }
    public Vector2 DefendParticleVelocity { get; set; }
    public bool DefendIsReBack { get; set; }
    public bool DefendIsSpineParticle { get; set; }
    public string DefendSpineParticleName { get; set; } = "";
    public bool DefensSpineParticleOnHeroDown { get; set; }
    public bool DefendIsStepType { get; set; }

    // SpineParticle
    public int SpineParticleStartTarget { get; set; }
    public int SpineParticleStartBonePoint { get; set; }
    public Vector2 SpineParticleStartVelocity { get; set; }
    public bool SpineParticleIsFollowHero { get; set; }
    public string SpineParticleName { get; set; } = "";
    public bool SpineParticleOnHeroDown { get; set; }
    public bool SpineParticleAllUITop { get; set; }
    public bool SpineParticleIsNormalSize { get; set; }

    // SkillActiveTimePoint: shows what the record has at these time points, numbers between commas.
    public string ActiveTimePoint { get; set; } = "";
    public List<ActiveResConf>? ActiveResources { get; set; }

    // DefendSpineParticle
    public int SingleDefendSpineParticleStartBonePoint { get; set; }
    public Vector2 SingleDefendSpineParticleStartVelocity { get; set; }
    public string SingleDefendSpineParticleName { get; set; } = "";
    public bool SingleDefendSpineParticleOnHeroDown { get; set; }
    public bool SingleDefendSpineParticleIsStepType { get; set; }

    // TogetherOrReset
    public bool TargetIsTogetherOrReset { get; set; }
    public int TargetTogetherIndex { get; set; }

    // CameraMoveAndDepth. The velocity is the orthographic size to reach.
    public bool CameraMoveAndDepthIsMoveZ { get; set; }
    public float CameraMoveAndDepthMoveZVelocity { get; set; }
    public int CameraMoveAndDepthMoveZEase { get; set; }

    // PlayAudio
    public string PlayAudioClipName { get; set; } = "";

    // Carried for scripts; no battle reads them.
    public string Id { get; set; } = "";
    public string At { get; set; } = "";
    public bool DirAdjust { get; set; }
    public int Layer { get; set; }
    public int MoveToTargetAnchor { get; set; }
    public string SkillName { get; set; } = "";
    public bool LoopSkill { get; set; }
    public string AttackAnimationName { get; set; } = "";
    public bool SpineAniIsDefenderBodySpine { get; set; }
    public int SpineAniPointIndex { get; set; }
    public Vector2 SpineAniPosVelocity { get; set; }
    public bool ParticleIsMutiple { get; set; }
    public int ParticleStartBonePoint { get; set; }
    public int ParticleMoveType { get; set; }
    public int ParticleEndTarget { get; set; }
    public int ParticleEndBombPoint { get; set; }
    public Vector2 ParticleEndVelocity { get; set; }
    public bool SpineParticleIsMove { get; set; }
    public bool SpineParticleIsMutiple { get; set; }
    public int SpineParticleMoveType { get; set; }
    public int SpineParticleEndTarget { get; set; }
    public int SpineParticleEndBombPoint { get; set; }
    public Vector2 SpineParticleEndVelocity { get; set; }
    public bool ActiveTimePointIsStepType { get; set; }
    public bool SingleDefendSpineParticleCreatedOutHeros { get; set; }
    public bool CameraMoveAndDepthIsMoveTo { get; set; }
    public Vector2 CameraMoveAndDepthXYVelocity { get; set; }
    public int CameraMoveAndDepthMoveXYEase { get; set; }
    public int CameraMoveAndDepthLockTarget { get; set; }
    public float PlayAudioClipVolume { get; set; }
}
