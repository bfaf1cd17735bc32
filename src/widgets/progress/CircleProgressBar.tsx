/*
 * Shows one of three states of a download: a button that starts it, a circle with a pause button,
 * or a text once it is complete. The state is derived from `progress` and `totalNum` at each
 * render, and the presses go to the caller's callbacks, so the view changes only when the caller
 * passes new numbers.
 */
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';
import { CircleProgressView } from './CircleProgressView';

interface Props {
  /** Name of the download, for the accessible names of the buttons. */
  name?: string;
  progress?: number | null;
  totalNum?: number | null;
  startDownload: () => void;
  stopDownload: () => void;
  /** Text before "已缓存", such as the size. */
  finishText?: string;
}

/**
 * Drawn as text at a fixed scale, so that large system fonts do not push it out of the circle.
 * Screen readers get the button's label instead.
 */
const pause = '| |';

/** The download state of an offline item: waiting, loading or finished. */
export function CircleProgressBar({
  name = '',
  progress,
  totalNum,
  startDownload,
  stopDownload,
  finishText = '',
}: Props) {
  // Null and undefined both mean that nothing has started. A progress of 0 is a number, so it
  // already shows the circle.
  const known = typeof progress === 'number' && typeof totalNum === 'number';
  // Rounds down, so that 995 of 1000 gives 99 and still counts as loading. Only 1000 of 1000 gives
  // 100.
  const done = known && Math.floor((100 * progress) / totalNum) === 100;
  return (
    <View style={styles.bar}>
      {!known && (
        <TouchTarget reach={5} role="button" aria-label={`${t('下载')} ${name}`.trim()} onPress={startDownload}>
          <Image source={loadIcon('icon_download')} style={styles.picture} />
        </TouchTarget>
      )}
      {done && <AppText style={styles.done}>{finishText + t('已缓存')}</AppText>}
      {known && !done && (
        <CircleProgressView progress={progress} totalNum={totalNum} raduis={17}>
          <TouchTarget
            reach={{ x: 16, y: 12 }}
            role="button"
            aria-label={`${t('暂停')} ${name}`.trim()}
            onPress={stopDownload}
          >
            <AppText maxFontSizeMultiplier={1} style={styles.pause}>
              {pause}
            </AppText>
          </TouchTarget>
        </CircleProgressView>
      )}
    </View>
  );
}

/**
 * The bar's minimum height equals that of the picture, so the row does not become lower when the
 * text replaces it.
 */
const styles = StyleSheet.create({
  bar: {
    minWidth: 45,
    minHeight: 34,
    alignSelf: 'flex-end',
    alignItems: 'flex-end',
    justifyContent: 'center',
    marginRight: space.row,
  },
  picture: { width: 34, height: 34 },
  done: { color: color.textSecond, fontSize: font.note },
  pause: { color: '#979797', fontSize: 15, lineHeight: size.badge },
});
