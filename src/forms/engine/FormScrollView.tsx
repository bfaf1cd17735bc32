import { useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet, TextInput, View } from 'react-native';
import { color, inColumn, size } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { Notice } from '#/widgets/Notice';
import type { Form } from './Form';

/** Space above and below a field that is scrolled into view. */
const ROOM = 12;
/** The title of a long text is a separate row above it. */
const TITLE = size.row;

/** Keeps the fields above the keyboard and scrolls to the first invalid one. */
export function FormScrollView({ form, children, style, ...rest }: ScrollViewProps & { form: Form }) {
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  useEffect(() => {
    form.scrollTo = (field) => {
      if (!content.current) return;
      form.places.get(field)?.current?.measureLayout(content.current, (_x, y) => {
        scroll.current?.scrollTo({ y: Math.max(0, y - TITLE - ROOM), animated: true });
      });
    };
  }, [form]);
  const scrolled = useRef(0);
  /** When the keyboard opens, iOS doesn't scroll to the focused field, so it could stay hidden. */
  const follow: ScrollViewProps = {
    scrollEventThrottle: 100,
    onScroll: ({ nativeEvent }) => {
      scrolled.current = nativeEvent.contentOffset.y;
    },
    onLayout: ({ nativeEvent: { layout } }) => {
      if (!content.current) return;
      TextInput.State.currentlyFocusedInput()?.measureLayout(content.current, (_x, y, _width, height) => {
        const end = y + height + ROOM - layout.height;
        if (end > scrolled.current) scroll.current?.scrollTo({ y: end, animated: true });
      });
    },
  };
  return (
    <AboveKeyboard style={[styles.scroll, style]}>
      <ScrollView
        ref={scroll}
        keyboardShouldPersistTaps="handled"
        // On iPhones, number keyboards have no key that closes them.
        keyboardDismissMode="interactive"
        showsVerticalScrollIndicator={false}
        {...(platformName === 'ios' && follow)}
        {...rest}
      >
        <View ref={content} style={styles.content}>
          <Notice text={form.refusal} />
          {children}
        </View>
      </ScrollView>
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  scroll: { backgroundColor: color.page },
  content: { ...inColumn.form, paddingBottom: 50 },
});
