import type { Ref } from 'react';
import { RefreshControl, ScrollView, type ScrollViewProps } from 'react-native';
import { platformName } from '#/platform/client';
import { RefreshBar } from './RefreshBar';

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
  /** Loads what is shown anew, for whoever pulls the page down; browsers have a button at its foot. */
  onRefresh?: () => void;
  refreshing?: boolean;
}

/** A page that is no list. */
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
