@shader "Custom/UIHollow"
@property _MainTex texture
@property _HollowTexCenterRadius vector 0.5 0.5 0 0
@include ui

// Middle and radii of the hole are shares of the screen.
@vertex
out vec2 onScreen;

void main()
{
    passOn(aPosition);
    onScreen = gl_Position.xy / gl_Position.w * 0.5 + 0.5;
}

@fragment
in vec2 onScreen;

void main()
{
    float away = length((onScreen - _HollowTexCenterRadius.xy) / max(_HollowTexCenterRadius.zw, 0.00001));
    finish(mainTexel(uv) * tint * vec4(1.0, 1.0, 1.0, smoothstep(0.92, 1.08, away)));
}
