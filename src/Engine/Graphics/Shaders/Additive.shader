@shader "UI/Additive"
@property _MainTex texture
@property _Color color 1 1 1 1
@state blend add, textures many
@include ui

@vertex
void main()
{
    passOn(aPosition);
    tint *= _Color;
}

@fragment
void main() { finish(mainTexel(uv) * tint); }
