@shader "UI/RoundHead"
@property _MainTex texture
@property _Colorful float 1
@state textures many
@include ui

// HeadImage says in the second texture coordinates where in its rectangle a corner lies.
@vertex
out vec2 share;

void main()
{
    passOn(aPosition);
    share = aUv1;
}

@fragment
in vec2 share;

void main()
{
    float reach = length(share * 2.0 - 1.0);
    float inside = clamp((1.0 - reach) / max(fwidth(reach), 0.00001), 0.0, 1.0);
    finish(grey(mainTexel(uv) * tint * vec4(1.0, 1.0, 1.0, inside), _Colorful));
}
