import { useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet, TextInput, View } from 'react-native';
import { color, inColumn, size } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { Notice } from '#/widgets/Notice';
import type { Form } from './Form';

/** Around a field that was brought into sight. */
const ROOM = 12;
/** The title of a long text is the row above it. */
const TITLE = size.row;

/** Holds the fields of a form above the keyboard, and shows the first one that was refused. */
export function FormScrollView({ form, children, style, ...rest }: ScrollViewProps & { form: Form }) {
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  useEffect(() => {
    form.reveal = (field) => {
      if (!content.current) return;
      form.places.get(field)?.current?.measureLayout(content.current, (_x, y) => {
        scroll.current?.scrollTo({ y: Math.max(0, y - TITLE - ROOM), animated: true });
      });
    };
  }, [form]);
  const scrolled = useRef(0);
  /** When the keyboard takes its room, iPhones leave the field behind it that the user has just touched. */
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
        // Number keys have no other way out.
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
