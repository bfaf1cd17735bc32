import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderPlace } from '#/widgets/header/headerAction';
import { enterPage } from '#/widgets/overlay/focus';
import { cameIntoSight } from '#/widgets/touches';

/** What is around every page of the stack, so that keyboards and screen readers find their way into it and back. */
export function PageFrame({ children }: { children: ReactNode }) {
  const page = useRef<View>(null);
  const isOnTop = useIsFocused();
  useLayoutEffect(() => (isOnTop ? cameIntoSight() : undefined), [isOnTop]);
  useEffect(() => (isOnTop && page.current ? enterPage(page.current) : undefined), [isOnTop]);
  return (
    <View ref={page} role="main" tabIndex={-1} style={styles.page}>
      <HeaderPlace>{children}</HeaderPlace>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
