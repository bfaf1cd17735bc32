import { type GestureResponderEvent, Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';

interface Props {
  /** Name of the file, which distinguishes this button for screen readers. */
  name?: string;
  onMore: (event: GestureResponderEvent) => void;
}

/** A button that opens further actions for a row. */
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
