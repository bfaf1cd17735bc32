/** Of several things that were found, the first of those that weigh most; `levels` begin with the least. */
export const gravest = <Found extends { flawLevel?: string | null }>(
  found: readonly Found[],
  levels: readonly { key: string }[],
): Found | undefined => {
  const level = levels.findLast(({ key }) => found.some(({ flawLevel }) => flawLevel === key));
  return found.find(({ flawLevel }) => flawLevel === level?.key) ?? found[0];
};
