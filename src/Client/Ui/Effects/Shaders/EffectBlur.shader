@shader "UI/Effect/Blur"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _BlurSize float 0
@property _BlurDir vector 0 0 0 0
@include ui

// Smears so many texels along a direction. Colours are weighed by their alpha, or transparent texels would darken the edge.
@fragment
void main()
{
    vec4 sum = vec4(0.0);
    for (int i = -8; i <= 8; i++)
    {
        vec4 texel = texelWithin(uv + _BlurDir.xy * _BlurSize * _MainTex_TexelSize.xy * float(i) / 8.0, _AtlasUv);
        sum += vec4(texel.rgb, 1.0) * texel.a * float(9 - abs(i)) / 81.0;
    }
    finish(vec4(sum.rgb / max(sum.a, 0.0001), sum.a) * tint);
}
