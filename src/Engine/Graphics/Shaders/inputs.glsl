// What the renderer hands to every shader.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;         // scale, offset
uniform vec4 _MainTex_TexelSize;  // 1 / width, 1 / height, width, height
uniform float _Time;              // seconds of game time

#ifdef VERTEX
uniform mat4 _ToScreen;           // from the space of aPosition to clip space
uniform vec4 _ClipRect;           // left, bottom, right, top in the space of aPosition
uniform mat4 _ToCanvas;           // from the world to the space of aPosition
#define aPosition ((_ToCanvas * vec4(aWorldPosition, 1.0)).xyz)
layout(location = 0) in vec3 aWorldPosition;
layout(location = 1) in vec4 aColor;
layout(location = 2) in vec2 aUv0;
layout(location = 3) in int aUnit;
layout(location = 4) in vec2 aUv1;
layout(location = 5) in vec2 aUv2;
layout(location = 6) in vec2 aUv3;
layout(location = 7) in vec3 aNormal;
layout(location = 8) in vec4 aTangent;
#else
out vec4 fragColor;
#endif
