@shader "Custom/UISolidColorWithCenterRadialGradientOverlay"
@property _MainTex texture
@property _GradientColor1 color 0 0 0 1
@property _GradientColor2 color 0 0 0 1
@property _GradientOpacity float 1
@property _GradientScaleOffset vector 1 1 0 0
@include ui

@fragment
void main()
{
    float away = length((uv - 0.5 - _GradientScaleOffset.zw) * 2.0 / _GradientScaleOffset.xy);
    vec4 overlay = mix(_GradientColor1, _GradientColor2, smoothstep(0.0, 1.0, away));
    vec4 ground = mainTexel(uv) * tint;
    finish(vec4(mix(ground.rgb, overlay.rgb, overlay.a * _GradientOpacity), ground.a));
}
