/** Screen readers hear the names; the place of a value on the other axis says nothing. */
export const saying = (silentAxis: number) => ({
  enabled: true,
  label: { data: { maxCount: 60, excludeDimensionId: [silentAxis] } },
});
