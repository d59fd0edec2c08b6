@shader "UI/Effect/Dissolve"
@property _MainTex texture
@property _AtlasUv vector 0 0 1 1
@property _DissolveNoise texture
@property _DissolveRate float 0
@include ui

// Burns away like paper, with an ember along the edge.
@fragment
void main()
{
    const float Ember = 0.08;
    float left = texture(_DissolveNoise, shareOf(uv, _AtlasUv)).r + Ember - _DissolveRate * (1.0 + Ember);
    vec4 texel = mainTexel(uv) * tint;
    finish(vec4(mix(vec3(1.0, 0.6, 0.2), texel.rgb, smoothstep(0.0, Ember, left)), texel.a * smoothstep(0.0, 0.015, left)));
}
