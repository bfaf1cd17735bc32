/** Moves the chosen items by one place, as far as there is room. The others keep their order. */
export const moveChosen = <T>(list: readonly T[], isChosen: (item: T) => boolean, step: 1 | -1): T[] => {
  const result = [...list];
  const places = result.map((_, place) => place);
  // Start at the end towards which the items move, so that neighbours stay together.
  for (const place of step > 0 ? places.reverse() : places) {
    const [item, other] = [result[place], result[place + step]] as [T, T | undefined];
    if (other === undefined || !isChosen(item) || isChosen(other)) continue;
    result[place] = other;
    result[place + step] = item;
  }
  return result;
};
