/*
 * Lays a bar over the top edge of its parent, with a back button, a position such as "3 / 7" and
 * optional buttons on the right. It keeps no state: the numbers and the callbacks come from the
 * caller.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { BarItems } from '../header/BarItems';
import { loadIcon } from '../icons/icons';

interface Props {
  total: number;
  /**
   * Counted from 0 and shown plus one, so 2 of 7 becomes "3 / 7". A total of 0 gives "0 / 0".
   */
  currentShowIndex: number;
  goBack: () => void;
  /**
   * The delete button also needs a total above 0, so an empty viewer offers nothing to delete.
   */
  isEdit?: boolean;
  onDelete?: () => void;
  /**
   * Without it, there is no save button.
   */
  onSave?: () => void;
}

const white = { tintColor: color.white };

/** The bar above a full-screen picture, with its number, the total, and buttons. */
export function MediaCountHeaderView({ total, currentShowIndex, goBack, isEdit, onDelete, onSave }: Props) {
  // The bar begins at the very top of the screen, so this padding keeps its buttons below the
  // status bar while its background extends behind it.
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingTop: top }]}>
      <View style={styles.side}>
        <BarItems.LeftTopBarItem navigation={{ goBack }} options={white} />
      </View>
      <AppText role="heading" style={styles.count}>{`${total && currentShowIndex + 1} / ${total}`}</AppText>
      <View style={[styles.side, styles.right]}>
        {onSave && (
          <BarItems.RightBarItem
            options={white}
            imageSource={loadIcon('icon_download')}
            label={t('保存到相册')}
            onPress={onSave}
          />
        )}
        {isEdit && total > 0 && <BarItems.RightBarItem options={white} text={t('删除')} onPress={onDelete} />}
      </View>
    </View>
  );
}

/**
 * Both sides have `flex: 1` and so the same width, which keeps the count centred whatever buttons
 * are shown.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    backgroundColor: color.dialogLayer,
  },
  side: { flex: 1, flexDirection: 'row' },
  right: { justifyContent: 'flex-end' },
  count: { color: color.white, fontSize: font.value },
});
