@shader "Custom/UIDissolve"
@property _MainTex texture
@property _NoiseTex texture
@property _AtlasUv vector 0 0 1 1
@property _Dissolve float 0
@property _FadeOutWidth float 0
@include ui

// Dark places of the noise go first, each fading over the width.
@fragment
void main()
{
    float width = max(_FadeOutWidth, 0.001), noise = texture(_NoiseTex, shareOf(uv, _AtlasUv)).r;
    finish(mainTexel(uv) * tint * vec4(1.0, 1.0, 1.0, clamp((noise + width - _Dissolve * (1.0 + width)) / width, 0.0, 1.0)));
}
