import { type GestureResponderEvent, Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';

interface Props {
  /** Of the file, which tells one such button from the next. */
  name?: string;
  onMore: (event: GestureResponderEvent) => void;
}

/** Opens what else can be done with a row. */
export function DocMoreView({ name = '', onMore }: Props) {
  return (
    <TouchTarget
      reach={2}
      role="button"
      aria-label={`${t('更多')} ${name}`.trim()}
      style={styles.button}
      onPress={onMore}
    >
      <Image source={loadIcon('icon_more_gray')} style={styles.icon} />
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  button: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 20, height: 20 },
});
