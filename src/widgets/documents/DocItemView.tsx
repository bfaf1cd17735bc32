import { type GestureResponderEvent, Image, type ImageSourcePropType, Pressable, StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { color, font, size } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { fileIcon } from './fileIcon';

interface ItemProps {
  content?: string;
  /** A text to show unchanged, or a time in milliseconds. */
  time?: string | number;
  numberOfLines?: number;
  onPress?: (event: GestureResponderEvent) => void;
}

function DocItem({ icon, content, time, numberOfLines = 1, onPress }: ItemProps & { icon?: ImageSourcePropType }) {
  return (
    <Pressable
      role={onPress ? 'button' : undefined}
      disabled={!onPress}
      style={({ pressed }) => [styles.item, pressed && styles.pressed]}
      onPress={onPress}
    >
      <Image source={icon} style={styles.icon} />
      <View style={styles.texts}>
        <AppText style={styles.name} numberOfLines={numberOfLines}>
          {content}
        </AppText>
        <AppText style={styles.time} numberOfLines={1}>
          {typeof time === 'number' ? formatDate(time, 'yyyy-MM-dd hh:mm') : time}
        </AppText>
      </View>
    </Pressable>
  );
}

/** A file with the icon of its type, its name and its time. `ext` is the file name or extension. */
export const DocFileItemView = ({ ext, ...item }: ItemProps & { ext?: string }) => (
  <DocItem {...item} icon={fileIcon(ext)} />
);

export const DocFolderItemView = (item: ItemProps) => <DocItem {...item} icon={loadIcon('file_folder')} />;

const styles = StyleSheet.create({
  item: { minHeight: size.target, flexDirection: 'row', alignItems: 'center' },
  pressed: { opacity: 0.5 },
  icon: { width: 42, height: 42 },
  texts: { flex: 1, marginLeft: 12 },
  name: {
    color: color.textStrong,
    fontSize: 15,
    lineHeight: 20,
    fontWeight: platformName === 'web' ? 'normal' : '300',
  },
  time: { color: color.textSecond, fontSize: font.tag, lineHeight: 20 },
});
