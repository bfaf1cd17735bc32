/** Browsers combine pictures without a view. */
export const PictureDesk = () => null;
