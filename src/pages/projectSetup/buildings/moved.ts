/** Moves the chosen ones by one place, each as far as there is room, and leaves the others in their order. */
export const moved = <T>(list: readonly T[], isChosen: (item: T) => boolean, step: 1 | -1): T[] => {
  const result = [...list];
  const places = result.map((_, place) => place);
  // Those at the front of the movement go first, so that neighbours stay together.
  for (const place of step > 0 ? places.reverse() : places) {
    const [item, other] = [result[place], result[place + step]] as [T, T | undefined];
    if (other === undefined || !isChosen(item) || isChosen(other)) continue;
    result[place] = other;
    result[place + step] = item;
  }
  return result;
};
