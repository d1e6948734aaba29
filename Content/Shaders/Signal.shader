// Lamps high above the track: they keep their colour in any light, and lift themselves over a camera that comes flying.
bends

vertex
include Paint
include Overhead

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(a_color * i_color, 0.5 * Fog(world));
    world.y += LiftOverCamera(world.z - u_camera.z);
    gl_Position = ToClip(world);
}

fragment
include Plain
