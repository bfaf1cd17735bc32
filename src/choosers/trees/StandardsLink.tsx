/*
 * Draws a small icon button that pushes the quality standards page for one checkpoint. A press
 * hands over the node's id, name and requirement as page parameters, with a null requirement
 * turned into undefined so that it counts as not given.
 */
import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { size } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

interface Props {
  /** A checkpoint. */
  node: { id?: Id; name?: string; requirement?: string | null };
  /**
   * Handed on unchanged to `storage.pushNext`, and may be left out.
   */
  navigation?: MaybeNavigator;
}

/** A button that opens the standards of a checkpoint. */
export const StandardsLink = ({ node, navigation }: Props) => (
  <TouchTarget
    role="button"
    aria-label={t('查看规范')}
    reach={0}
    style={styles.link}
    onPress={() =>
      storage.pushNext(navigation, 'QualityStandardsPage', {
        qualityCheckpointId: node.id,
        qualityCheckpointName: node.name,
        requirement: node.requirement ?? undefined,
      })
    }
  >
    <Image source={loadIcon('icon_benchmark')} style={styles.icon} tintColor={AppTheme.imageTintColor} />
  </TouchTarget>
);

/**
 * The 16 by 16 icon is centred in a touch area of `size.target`.
 */
const styles = StyleSheet.create({
  link: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 16, height: 16 },
});
