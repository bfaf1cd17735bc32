/*
 * Turns the counts of a queue into a progress ring with an icon and a spoken label. `faceOf` picks
 * the look, and the component draws it; what a press does is up to the caller, whose action has to
 * match the label. An empty queue has no face, so nothing is drawn.
 */
import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, size } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { CircleProgressView } from '#/widgets/progress/CircleProgressView';
import { TouchTarget } from '#/widgets/TouchTarget';
import type { QueueCounts } from '../useQueue';
import { IconPending, IconRunning, IconStoped } from './stateIcons';

const RADIUS = 18;
const grey = '#979797';
const orange = '#F56323';

/**
 * The order of the cases decides. With 10 items, any running or waiting one gives the stop face,
 * even if 4 are finished. Otherwise 10 finished offer an update, 4 finished offer to continue, and
 * none finished offers the first download.
 */
const faceOf = ({ runCount, waitingCount, totalCount, finishCount }: Props['data']) => {
  const ring = { progress: finishCount, progressColor: AppTheme.primaryColor };
  if (runCount || waitingCount) return { ...ring, name: t('停止'), figure: <IconRunning radius={9} color={grey} /> };
  if (finishCount && finishCount === totalCount) {
    const picture = <Image source={loadIcon('icon_refresh_white')} style={styles.picture} tintColor={grey} />;
    return { ...ring, progressColor: color.lineDay, name: t('全部更新'), figure: picture };
  }
  if (finishCount) {
    const figure = <IconStoped radius={9} color={orange} />;
    // The ring is drawn full in orange here: it marks the interruption, not the share that is
    // finished.
    return { progress: totalCount, progressColor: orange, name: t('继续下载'), figure };
  }
  return totalCount ? { ...ring, name: t('全部下载'), figure: <IconPending radius={9} color={grey} /> } : undefined;
};

interface Props {
  data: Omit<QueueCounts, 'failedCount'>;
  onPress?: () => void;
}

/** The progress of a queue, with a button that starts or stops it. */
export function TaskStateActionView({ data, onPress }: Props) {
  const face = faceOf(data);
  if (!face) return null;
  const { name, figure, ...ring } = face;
  return (
    <TouchTarget role="button" aria-label={name} reach={size.target / 2 - RADIUS} onPress={onPress}>
      <CircleProgressView
        {...ring}
        totalNum={data.totalCount}
        raduis={RADIUS}
        progressWidth={2}
        baseProgressWidth={1}
        progressBaseColor={color.lineDay}
      >
        {figure}
      </CircleProgressView>
    </TouchTarget>
  );
}

const styles = StyleSheet.create({ picture: { width: 18, height: 18 } });
