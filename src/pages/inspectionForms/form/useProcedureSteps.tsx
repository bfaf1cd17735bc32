import { useRef, useState } from 'react';
import {
  Image,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  type ScrollView,
  StyleSheet,
  View,
} from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

const HEAD = -1;

/** Two floating buttons on the page of a form: one scrolls to the next procedure, the other to the top. */
export function useProcedureSteps(count: number) {
  const view = useRef<ScrollView>(null);
  const listTop = useRef(0);
  const tops = useRef<number[]>([]);
  const [shown, setShown] = useState(HEAD);
  const [isAtEnd, setIsAtEnd] = useState(false);
  const topOf = (index: number) => listTop.current + (tops.current[index] ?? 0);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement, contentSize } = nativeEvent;
    setShown(tops.current.findLastIndex((_top, index) => topOf(index) <= contentOffset.y + 1));
    setIsAtEnd(contentOffset.y > 0 && contentOffset.y + layoutMeasurement.height >= contentSize.height - 1);
  };
  const next = () => {
    const index = shown + 1;
    // The last procedure may be higher than the screen, so scroll to its end.
    if (index >= count) view.current?.scrollToEnd({ animated: true });
    else view.current?.scrollTo({ y: topOf(index), animated: true });
    // A short form doesn't scroll, so there is no scroll event that would update this.
    if (index >= count - 1) setIsAtEnd(true);
  };
  const toHead = () => {
    view.current?.scrollTo({ y: 0, animated: true });
    setIsAtEnd(false);
  };
  const isAtHead = shown === HEAD && !isAtEnd;
  return {
    scroll: { ref: view, onScroll },
    onListLayout: (y: number) => {
      listTop.current = y;
    },
    onProcedureLayout: (index: number, y: number) => {
      tops.current[index] = y;
    },
    buttons: (
      <>
        {!isAtEnd && count > 0 && (
          <Pressable role="button" aria-label={t('下一步')} style={styles.next} onPress={next}>
            {isAtHead ? (
              <View style={[styles.wide, { backgroundColor: AppTheme.primaryColor }]}>
                <AppText style={styles.text}>{t('下一步')}</AppText>
              </View>
            ) : (
              <Image source={loadIcon('icon_inspection_form_next')} style={styles.round} />
            )}
          </Pressable>
        )}
        {!isAtHead && (
          <Pressable role="button" aria-label={t('返回顶部')} style={styles.top} onPress={toHead}>
            <Image source={loadIcon('icon_inspection_form_top')} style={styles.round} />
          </Pressable>
        )}
      </>
    ),
  };
}

const styles = StyleSheet.create({
  // Low enough not to cover the buttons of a short form.
  next: { position: 'absolute', right: 0, bottom: 70 },
  top: { position: 'absolute', right: 0, bottom: 10 },
  wide: {
    minWidth: 105,
    minHeight: 48,
    paddingHorizontal: 20,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { color: color.white, fontSize: font.title },
  round: { width: 50, height: 50 },
});
