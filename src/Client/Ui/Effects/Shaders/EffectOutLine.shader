@shader "UI/Effect/OutLine"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _MainColor color 1 1 1 1
@property _OutlineLineColor color 1 1 1 1
@property _OutlineFactor float 0
@include ui

// The line, so many texels wide, lies inside the picture's edge: the quad has no room outside.
@fragment
void main()
{
    float core = 1.0;
    for (int i = 0; i < 16; i++)
    {
        float angle = 6.2831853 * float(i) / 16.0;
        core = min(core, texelWithin(uv + vec2(cos(angle), sin(angle)) * _OutlineFactor * _MainTex_TexelSize.xy, _AtlasUv).a);
    }
    vec4 texel = mainTexel(uv) * _MainColor;
    float line = _OutlineFactor > 0.0 ? (1.0 - core) * _OutlineLineColor.a : 0.0;
    finish(vec4(mix(texel.rgb, _OutlineLineColor.rgb, line), texel.a) * tint);
}
