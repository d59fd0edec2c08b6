@shader "UI/Default"
@property _MainTex texture
@property _Color color 1 1 1 1
@state blend alpha, textures many
@include ui

@vertex
void main()
{
    passOn(aPosition);
    tint *= _Color;
}

@fragment
void main() { finish(mainTexel(uv) * tint); }
