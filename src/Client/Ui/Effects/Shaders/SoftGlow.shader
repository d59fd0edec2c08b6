@shader "UI/UIDefaultSoftGlow"
@property _GlowTex texture
@property _GlowStart float 0
@property _GlowEnd float 0.1
@property _Obstruct float 0
@include ui

@fragment
void main()
{
    // The field counts whole pixels, which alone would show as steps along slanted strokes.
    vec2 apart = 1.3 / vec2(textureSize(_GlowTex, 0));
    float field = 0.0;
    for (int i = 0; i < 9; i++)
        field += texture(_GlowTex, uv + apart * vec2(i % 3 - 1, i / 3 - 1)).r / 9.0;

    float away = field * 2.0 - 1.0;
    float light = 1.0 - smoothstep(_GlowStart, max(_GlowEnd, _GlowStart + 0.001), away);
    float uncovered = _Obstruct > 0.5 ? smoothstep(-0.03, 0.02, away) : 1.0;
    finish(vec4(tint.rgb, tint.a * light * light * uncovered));
}
