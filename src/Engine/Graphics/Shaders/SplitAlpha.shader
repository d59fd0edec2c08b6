@shader "UI/SplitAlpha"
@property _MainTex texture
@property _Color color 1 1 1 1
@property _AlphaTex texture
@state blend alpha
@include ui

@vertex
void main()
{
    passOn(aPosition);
    tint *= _Color;
}

@fragment
void main() { finish(vec4(mainTexel(uv).rgb, texture(_AlphaTex, uv).r) * tint); }
