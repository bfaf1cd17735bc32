import { Image } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';
import { styles } from './styles';

/** Not reachable with the Tab key: the button disappears when the field loses the focus. */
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
