@shader "UI/UIDefaultSoftGlow"
@property _GlowTex texture
@property _GlowStart float 0
@property _GlowEnd float 0.1
@property _Obstruct float 0
@include ui

@fragment
void main()
{
    float away = texture(_GlowTex, uv).r * 2.0 - 1.0;
    float light = 1.0 - smoothstep(_GlowStart, max(_GlowEnd, _GlowStart + 0.001), away);
    float uncovered = _Obstruct > 0.5 ? smoothstep(-0.03, 0.02, away) : 1.0;
    finish(vec4(tint.rgb, tint.a * light * light * uncovered));
}
