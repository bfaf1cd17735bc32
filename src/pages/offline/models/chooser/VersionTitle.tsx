/*
 * Shows the current version as a tappable title and hands the id of another choice to the caller.
 * It keeps no state: the title changes when the caller passes a new `version`.
 */
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { AppTheme } from '#/core/theme';
import { size } from '#/core/tokens';
import type { DocVersion } from '#/services/documents';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { versionTitle } from '../params';

interface Props {
  version: DocVersion;
  versions: readonly DocVersion[];
  onChoose: (versionId: Id) => void;
}

/** The version whose files are shown. A tap offers the others. */
export function VersionTitle({ version, versions, onChoose }: Props) {
  const choose = () => {
    // Compared by id, because the current version need not be the same object as its entry in the
    // list. The index is -1 if the list does not contain it.
    const index = versions.findIndex(({ versionId }) => sameId(versionId, version.versionId));
    const done = ({ versionId }: DocVersion) => onChoose(versionId);
    // The list is copied because `versions` is read-only and the sheet gets an array of its own.
    SelectActionSheet.show(t('版本'), [...versions], index, done, { getItemText: versionTitle });
  };
  return (
    <Pressable role="button" style={styles.title} onPress={choose}>
      <BarItems.TitleBarItem text={versionTitle(version)} />
      <Image source={loadIcon('icon_menu_arrow_down')} style={styles.arrow} tintColor={AppTheme.navBarTintColor} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  title: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 4 },
  arrow: { width: 12, height: 12 },
});
