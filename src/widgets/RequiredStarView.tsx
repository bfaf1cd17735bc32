import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from './AppText';

const star = '*';

interface Props {
  showStar?: boolean;
  childView?: ReactNode;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Distance of the star from the top, if the title is not placed as in a row. */
  top?: number;
}

/** Marks a required field with a red star before its title. */
export function RequiredStarView({ showStar, childView, children, style, top = 17 }: Props) {
  return (
    <View style={style}>
      {childView ?? children}
      {showStar && (
        <AppText style={[styles.star, { top }]} aria-hidden>
          {star}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  star: { position: 'absolute', left: 9, color: color.badge, fontSize: font.value, pointerEvents: 'none' },
});
