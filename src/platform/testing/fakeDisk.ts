/** State of the simulated disk. While it is full, every write fails as in a browser. */
export const disk = {
  full: false,
  error: (): Error => Object.assign(new Error('The disk is full'), { name: 'QuotaExceededError' }),
};
