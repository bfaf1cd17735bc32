/*
 * Puts a title above a form's photo controls and, if example photos exist, a link that opens them
 * full screen. The examples load in the background, so the children are usable from the start and
 * the link appears later.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadPhotoExamples } from '../requests';

interface Props {
  title?: string;
  /** The name of the setting that contains example photos. */
  placards?: string;
  children?: ReactNode;
}

/** The photo section of a form, with examples of how the photos should look. */
export function PlacardExampleView({ title = '', placards, children }: Props) {
  const [examples, setExamples] = useState<{ url: string }[]>([]);
  // Runs again when `placards` changes, and requests nothing without a name. A failed request is
  // only logged, since the section also works without the link.
  useEffect(() => {
    if (placards) loadPhotoExamples(placards).then(setExamples, (error) => logError('photo examples', error));
  }, [placards]);
  // Gives the viewer each address as `photo` too, so `{ url: 'a.jpg' }` becomes `{ url: 'a.jpg',
  // photo: 'a.jpg' }`. Index 0 starts at the first example.
  const show = () =>
    storage.pushNext(null, 'BigImageViewPage', {
      media: examples.map((example) => ({ ...example, photo: example.url })),
      index: 0,
    });
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <AppText style={styles.title}>{title}</AppText>
        {examples.length > 0 && (
          <Pressable role="button" style={styles.link} onPress={show}>
            <AppText style={{ color: AppTheme.labelTextActionColor, fontSize: font.body }}>{t('举牌示例')}</AppText>
          </Pressable>
        )}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { width: '100%', backgroundColor: color.row },
  head: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.row },
  title: { flex: 1, color: color.text, fontSize: font.title },
  link: { minHeight: size.target, justifyContent: 'center' },
});
