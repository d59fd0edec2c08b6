@shader "Custom/UIScrolling"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _UvSpeed vector 0 0 0 0
@include ui

@fragment
void main()
{
    vec2 halfTexel = 0.5 * _MainTex_TexelSize.xy;
    vec2 source = mix(_AtlasUv.xy + halfTexel, _AtlasUv.zw - halfTexel, fract(shareOf(uv, _AtlasUv) + _UvSpeed.xy));
    finish(textureLod(_MainTex, source, 0.0) * tint);
}
