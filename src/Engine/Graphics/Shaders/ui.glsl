// "@include ui". The renderer defines TEXTURES, and CLIPPED, MASKING and MULTIPLYING where they apply.
#ifdef VERTEX

out vec4 tint;
out vec2 uv;
#if TEXTURES > 1
flat out int unit;
#endif

void passOn(vec3 position)
{
    gl_Position = _ToScreen * vec4(position, 1.0);
    tint = aColor;
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
#if TEXTURES > 1
    unit = aUnit;
#endif
#ifdef CLIPPED
    gl_ClipDistance[0] = position.x - _ClipRect.x;
    gl_ClipDistance[1] = position.y - _ClipRect.y;
    gl_ClipDistance[2] = _ClipRect.z - position.x;
    gl_ClipDistance[3] = _ClipRect.w - position.y;
#endif
}

#else

in vec4 tint;
in vec2 uv;

#if TEXTURES > 1
flat in int unit;
uniform sampler2D _MoreTex[TEXTURES - 1];

// GLSL 3.30 forbids a computed sampler index, so the renderer spells out the cases.
vec4 mainTexel(vec2 at)
{
    vec2 across = dFdx(at), up = dFdy(at);
    switch (unit) { MORE_TEXTURE_CASES }
    return textureGrad(_MainTex, at, across, up);
}
#else
vec4 mainTexel(vec2 at) { return texture(_MainTex, at); }
#endif

// An area is a sprite's edges in its atlas: left, bottom, right, top.
vec2 shareOf(vec2 at, vec4 area) { return (at - area.xy) / (area.zw - area.xy); }

vec4 texelWithin(vec2 at, vec4 area) { return mainTexel(at) * float(at == clamp(at, area.xy, area.zw)); }

vec4 grey(vec4 color, float colorful)
{
    return vec4(mix(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.rgb, colorful), color.a);
}

#ifdef MASKING
uniform float _MaskFrom;          // the share of its colour's alpha from which a pixel belongs to the mask
#endif

void finish(vec4 color)
{
#ifdef MASKING
    if (color.a <= max(0.001, _MaskFrom * tint.a)) discard;
#endif
#ifdef MULTIPLYING
    color.rgb *= color.a;  // so that what is transparent darkens nothing
#endif
    fragColor = color;
}

#endif
