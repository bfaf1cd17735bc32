import { Image } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';
import { styles } from './styles';

/** For fingers and mice: it leaves with the field's focus, so the Tab key must not stop on it. */
export function ClearButton({ onPress }: { onPress: () => void }) {
  return (
    <TouchTarget
      reach={13}
      tabIndex={-1}
      role="button"
      aria-label={t('清除')}
      onPress={(event) => {
        event?.preventDefault();
        onPress();
      }}
    >
      <Image source={loadIcon('icon_category_item_close')} style={styles.style_image_delete} tintColor={color.hint} />
    </TouchTarget>
  );
}
