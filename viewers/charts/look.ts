import { stateTag } from '#/core/tokens';

export const colour = { red: stateTag.act.text, amber: '#E08600', green: stateTag.done.text, blue: '#2F7BF5' };

export const shared = {
  animationDuration: 300,
  textStyle: { fontFamily: 'system-ui, "PingFang SC", "Noto Sans SC", sans-serif' },
};

/** Screen readers read only names and values, not the position on the other axis. */
export const readAloud = (silentAxis: number) => ({
  enabled: true,
  label: { data: { maxCount: 60, excludeDimensionId: [silentAxis] } },
});
