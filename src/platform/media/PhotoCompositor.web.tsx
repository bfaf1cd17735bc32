/** Browsers combine pictures on a canvas, without a view. */
export const PhotoCompositor = () => null;
