/*
 * Renders a version's name with an arrow as a header title; pressing it opens a menu of the
 * versions. The component keeps no choice of its own: it reports the chosen version through
 * `onChoose`, and the parent passes the new `version` back in.
 */
import { useRef } from 'react';
import { Image, Pressable, StyleSheet, type View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { AppTheme } from '#/core/theme';
import { size } from '#/core/tokens';
import type { DocVersion } from '#/services/documents';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons';
import { RowMenu } from '#/widgets/RowMenu';

/** The version's name, and that nothing in it changes any more. */
export const versionText = ({ versionName = '', released }: DocVersion): string =>
  released ? `${versionName}(${t('封版')})` : versionName;

interface Props {
  versions: readonly DocVersion[];
  version: DocVersion;
  onChoose: (version: DocVersion) => void;
}

/** The header's title, which opens the other versions. */
export function VersionTitle({ versions, version, onChoose }: Props) {
  // The menu needs a mounted view to attach to, so a press does nothing while this is null.
  const view = useRef<View>(null);
  const rows = versions.map((one) => ({
    key: String(one.versionId),
    title: versionText(one),
    active: sameId(one.versionId, version.versionId),
  }));
  // The menu returns the row's key, which is the version id as a string, so the version is looked
  // up again by id. A key without a match is ignored.
  const choose = (key: string) => {
    const chosen = versions.find((one) => sameId(one.versionId, key));
    if (chosen) onChoose(chosen);
  };
  return (
    <Pressable
      ref={view}
      role="button"
      aria-label={t('选择版本 {{name}}', { name: versionText(version) })}
      style={styles.title}
      onPress={() => view.current && RowMenu.popover(view.current, rows, choose)}
    >
      <BarItems.TitleBarItem text={versionText(version)} />
      <Image source={loadIcon('icon_nav_full_arrow_down')} style={styles.arrow} tintColor={AppTheme.navBarTintColor} />
    </Pressable>
  );
}

/**
 * `flexShrink` lets a long name give way to the other header items.
 */
const styles = StyleSheet.create({
  title: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 6, flexShrink: 1 },
  arrow: { width: 10, height: 10 },
});
