import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { subscribe } from '#/platform/events';
import { LoadingView } from './LoadingView';

/** A spinner above all pages, for code that cannot import the dialogs. An event shows and hides it. */
export function ToastView() {
  const [{ loading, content }, setState] = useState<{ loading: boolean; content?: ReactNode }>({ loading: false });
  useEffect(() => subscribe('ToastViewUpdate', setState), []);
  if (!loading) return null;
  return (
    <View style={[StyleSheet.absoluteFill, styles.layer]}>
      <LoadingView type="toast" content={content} />
    </View>
  );
}

const styles = StyleSheet.create({ layer: { pointerEvents: 'box-none' } });
