#pragma once

namespace Engine {

/// What stands in front of the vertex code of every shader: its inputs, and where a corner is.
///
/// HAS_BONES, SLIDES, BENDS and HAS_TEXTURE are defined where they apply. The bending is written a second
/// time in Scenery.cpp, for finding out what is seen.
inline constexpr const char* VertexPrelude = R"(
precision highp float;

layout(location = 0) in vec3 a_position;
layout(location = 1) in vec3 a_normal;
layout(location = 2) in vec4 a_color;
layout(location = 3) in vec2 a_uv;
layout(location = 4) in uint a_bone;
layout(location = 5) in vec4 i_row0;    // from the mesh to the world
layout(location = 6) in vec4 i_row1;
layout(location = 7) in vec4 i_row2;
layout(location = 8) in vec4 i_color;   // of the material
layout(location = 9) in vec4 i_values;  // those that the shader asks for, in their order

#ifdef HAS_BONES
uniform vec4 u_bones[144];
#define ROW0 u_bones[3 * int(a_bone)]
#define ROW1 u_bones[3 * int(a_bone) + 1]
#define ROW2 u_bones[3 * int(a_bone) + 2]
#else
#define ROW0 i_row0
#define ROW1 i_row1
#define ROW2 i_row2
#endif

vec3 StraightPosition() {  // as the game knows it
    vec4 corner = vec4(a_position, 1.0);
    vec3 world = vec3(dot(ROW0, corner), dot(ROW1, corner), dot(ROW2, corner));
#ifdef SLIDES
    world.z += i_values.x;
#endif
    return world;
}
vec3 Bent(vec3 world) {
#ifdef BENDS
    float far = max(0.0, world.z - u_camera.z - StraightWay);
    world.xy += u_fogAndBend.zw * far * far;
#endif
    return world;
}
vec3 WorldPosition() { return Bent(StraightPosition()); }
#ifdef HAS_TEXTURE
uniform vec4 u_texturePlace;
vec2 TexturePlace() { return a_uv * u_texturePlace.xy + u_texturePlace.zw; }  // for u_texture
#endif
vec3 WorldNormal() {
    return normalize(vec3(dot(ROW0.xyz, a_normal), dot(ROW1.xyz, a_normal), dot(ROW2.xyz, a_normal)));
}
vec3 Light(vec3 normal) {
    float sun = max(0.0, (0.5 - dot(normal, u_sunDirection.xyz)) / 1.5);  // wraps around, so that no side is black
    return u_sun.rgb * sun + mix(u_below.rgb, u_above.rgb, normal.y * 0.5 + 0.5);
}
vec4 ToClip(vec3 world) { return u_worldToClip * vec4(world, 1.0); }

// 0 where the fog begins, 1 where nothing else is seen; beyond both, too, so that it can be interpolated.
float Fog(vec3 world) { return (dot(world - u_camera.xyz, u_cameraForward.xyz) - u_fogAndBend.x) * u_fogAndBend.y; }

// For the sky: one triangle over the whole picture.
vec3 SkyDirection() { return u_sky[gl_VertexID].xyz; }
vec4 SkyPosition() { return vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 1.0, 1.0); }
)";

/// The same for both kinds of code.
inline constexpr const char* FramePrelude = R"(
layout(std140) uniform Frame {
    highp mat4 u_worldToClip;
    highp vec4 u_camera;         // where it is; w: seconds, anew after 200 pi: for waves of whole radians a second
    highp vec4 u_cameraForward;
    highp vec4 u_sunDirection;   // in which the light travels
    highp vec4 u_sun;            // colours
    highp vec4 u_above;
    highp vec4 u_below;
    highp vec4 u_fog;
    highp vec4 u_fogAndBend;     // start and 1 / (end - start) of the fog; the bend to the right and up
    highp vec4 u_sky[3];
};
)";

}  // namespace Engine
