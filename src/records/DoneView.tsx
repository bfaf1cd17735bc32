/*
 * Shows a picture, a text and optional content in a centred, scrolling column, followed by a row
 * of links, with one main button in a bar below. The view keeps no state: a press goes straight to
 * the link's own `onPress` or to `onDone`. The bar is outside the `ScrollView`, so the button
 * doesn't scroll away with long content.
 */
import { Fragment, type ReactNode } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, column, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { RecordAction } from '#/widgets/buttons/recordActions';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * The texts of `links` serve as React keys, so they must differ from each other. A divider
 * precedes each link but the first: three links get two dividers, an empty list none.
 */
interface Props {
  text: string;
  /** Shown below the text. */
  children?: ReactNode;
  /** Pages on which the user may want to continue. */
  links: readonly RecordAction[];
  /**
   * Called by the button in the bar. The view doesn't navigate by itself, so leaving the page is
   * up to this callback.
   */
  onDone: () => void;
}

/** Confirms that a record was submitted and offers the next steps. */
export const DoneView = ({ text, children, links, onDone }: Props) => (
  <View style={styles.page}>
    <ScrollView contentContainerStyle={styles.content}>
      <Image source={loadIcon('icon_inspection_form_checked')} style={styles.picture} />
      <AppText role="status" style={styles.text}>
        {text}
      </AppText>
      {children}
      <View style={styles.links}>
        {links.map((link, index) => (
          <Fragment key={link.text}>
            {index > 0 && <View style={styles.divider} />}
            <Pressable role="button" style={styles.link} onPress={link.onPress}>
              <AppText style={[styles.linkText, { color: AppTheme.labelTextActionColor }]}>{link.text}</AppText>
            </Pressable>
          </Fragment>
        ))}
      </View>
    </ScrollView>
    <FootBar actions={[{ text: t('完成'), tone: 'main', onPress: onDone }]} />
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: {
    width: '100%',
    maxWidth: column.form,
    alignSelf: 'center',
    alignItems: 'center',
    gap: 12,
    paddingTop: 64,
    paddingHorizontal: space.row,
  },
  picture: { width: 60, height: 60 },
  text: { color: color.text, fontSize: font.dialogButton, textAlign: 'center' },
  links: { flexDirection: 'row', alignItems: 'center', marginTop: 12 },
  link: { minHeight: size.target, justifyContent: 'center', paddingHorizontal: space.row },
  linkText: { fontSize: font.value },
  divider: { width: 1, height: 16, backgroundColor: color.lineDay },
});
