/*
 * Lays out a line with a general user picture, the author's name above the time, and optional
 * content such as a button at the end. The texts take all free width, which pushes that content to
 * the right edge.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { formatUnixtimestampYMDHM } from '#/core/constants';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  creatorName?: string;
  /**
   * A missing time or 0 leaves the time out. The double negation matters, since a bare 0 would be
   * rendered outside a text element, which React Native doesn't allow.
   */
  createTime?: number;
  /** Shown at the right end. */
  children?: ReactNode;
}

/** The author of a text, and its time. */
export const AuthorLine = ({ creatorName, createTime, children }: Props) => (
  <View style={styles.line}>
    <Image source={loadIcon('icon5_user_avatar')} style={styles.picture} />
    <View style={styles.texts}>
      <AppText style={styles.name}>{creatorName}</AppText>
      {!!createTime && <AppText style={styles.time}>{formatUnixtimestampYMDHM(createTime)}</AppText>}
    </View>
    {children}
  </View>
);

/**
 * The radius is half of the picture's width, which makes it round.
 */
const styles = StyleSheet.create({
  line: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 8 },
  picture: { width: 30, height: 30, borderRadius: 15 },
  texts: { flex: 1 },
  name: { color: color.text, fontSize: font.body },
  time: { color: color.hint, fontSize: font.note },
});
