import type { Ref } from 'react';
import { RefreshControl, ScrollView, type ScrollViewProps } from 'react-native';
import { platformName } from '#/platform/client';
import { RefreshBar } from './RefreshBar';

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
  /** Called when the user pulls the page down. Browsers show a button at the bottom instead. */
  onRefresh?: () => void;
  refreshing?: boolean;
}

/** A scrollable page without a list. */
export const RefreshScroll = ({ onRefresh, refreshing = false, children, ...scroll }: Props) => (
  <ScrollView
    showsVerticalScrollIndicator={false}
    {...scroll}
    refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
  >
    {children}
    {onRefresh && platformName === 'web' && <RefreshBar refreshing={refreshing} onPress={onRefresh} />}
  </ScrollView>
);
