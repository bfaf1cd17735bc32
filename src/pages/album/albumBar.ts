import type { ViewStyle } from 'react-native';
import { color } from '#/core/tokens';

/** The style of the bars below an album. */
export const albumBar: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'space-between',
  paddingTop: 8,
  paddingHorizontal: 12,
  borderTopWidth: 1,
  borderColor: color.lineDay,
  backgroundColor: color.white,
};
