@shader "Custom/UICrushImage"
@property _MainTex texture
@property _Forces floats 80
@property _ForcesCount int 0
@property _Magnification float 50
@property _AttenuationRate float 0.5
@property _Colorful float 1
@include ui

// Each force pushes the grid away from itself, most at about its radius; the push dies down beyond. The dent is shaded a little.
@vertex
void main()
{
    vec2 push = vec2(0.0);
    for (int i = 0; i < min(_ForcesCount, 16) * 5; i += 5)
    {
        vec2 away = (aUv1 - vec2(_Forces[i + 1], _Forces[i + 2])) / max(_Forces[i + 3], 0.001);
        push += _Forces[i] * away * exp(-dot(away, away) * _AttenuationRate);
    }
    passOn(aPosition + vec3(push * _Magnification * 0.5, 0.0));
    tint.rgb *= 1.0 - 0.25 * clamp(push.y, -1.0, 1.0);
}

@fragment
void main() { finish(grey(mainTexel(uv) * tint, _Colorful)); }
