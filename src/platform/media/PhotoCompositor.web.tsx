/** Browsers combine pictures without a view. */
export const PhotoCompositor = () => null;
