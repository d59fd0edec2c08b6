@shader "Custom/Scenery"
@property _MainTex texture
@property _Color color 1 1 1 1
@property _Percent float 0.5
@property _Alpha float 1
@tag RenderType Opaque
@include ui

// A thing in the scene, lit by the share of the day that has gone: 0.5 is noon.
@fragment
void main()
{
    vec3 daylight = mix(vec3(0.25, 0.32, 0.6), vec3(1.0), sin(3.14159265 * _Percent));
    finish(mainTexel(uv) * tint * _Color * vec4(daylight, _Alpha));
}
