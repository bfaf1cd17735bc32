/** The first finding with the highest level. `levels` starts with the lowest. */
export const mostSevere = <Found extends { flawLevel?: string | null }>(
  found: readonly Found[],
  levels: readonly { key: string }[],
): Found | undefined => {
  const level = levels.findLast(({ key }) => found.some(({ flawLevel }) => flawLevel === key));
  return found.find(({ flawLevel }) => flawLevel === level?.key) ?? found[0];
};
