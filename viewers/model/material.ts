import { MeshLambertMaterial } from 'three';

/** Evenly lit faces with dark edges: what makes a building readable on a phone in the sun. */
export function elementMaterial(opacity: number): MeshLambertMaterial {
  const isGlass = opacity < 1;
  const material = new MeshLambertMaterial({
    vertexColors: true,
    opacity,
    transparent: isGlass,
    depthWrite: !isGlass,
  });
  material.onBeforeCompile = (shader) => {
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', '#include <common>\nattribute vec3 edge;\nvarying vec3 vEdge;')
      .replace('#include <begin_vertex>', '#include <begin_vertex>\nvEdge = edge;');
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', '#include <common>\nvarying vec3 vEdge;')
      .replace(
        '#include <dithering_fragment>',
        `vec3 pixel = max(fwidth(vEdge), vec3(1e-5));
        vec3 inside = clamp(vEdge / (pixel * 1.4), 0.0, 1.0);
        // Faces of a few pixels would be nothing but lines.
        float strength = 0.6 * (1.0 - smoothstep(0.12, 0.45, max(pixel.x, max(pixel.y, pixel.z))));
        gl_FragColor.rgb *= 1.0 - strength * (1.0 - min(inside.x, min(inside.y, inside.z)));`,
      );
  };
  return material;
}
