// What crosses the track high above: painted, and it lifts itself over a camera that comes flying.
bends

vertex
include Paint

void main() {
    vec3 world = WorldPosition();
    v_color = Painted(TrackLight(WorldNormal()));
    v_fog = Fog(world);
    world.y += 1.5 * max(0.0, 60.0 - world.z + u_camera.z);
    gl_Position = ToClip(world);
}

fragment
include Fogged
