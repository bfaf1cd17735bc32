/*
 * Shows a picture and a text for one of several kinds of emptiness or failure, with a retry button
 * if there is a handler. One table drives it all: the type, the list of names and the constants
 * attached to the component come from its keys.
 */
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from './AppText';
import { loadIcon } from './icons/icons';

/**
 * The texts are keys for `t`, which translates them at each render and not when the module loads.
 */
const kinds = {
  TYPE_NO_DATA: { picture: 'empty_data', text: '暂无数据' },
  TYPE_NO_DATA_MODEL: { picture: 'empty_model', text: '暂无模型' },
  TYPE_NO_DATA_BLUEPRINT: { picture: 'empty_drawing', text: '暂无图纸' },
  TYPE_NO_DATA_FAV: { picture: 'empty_favourite', text: '暂无收藏' },
  TYPE_NO_DATA_TRASH: { picture: 'empty_trash', text: '回收站为空' },
  TYPE_NO_DATA_CACHE: { picture: 'empty_cache', text: '暂无缓存' },
  TYPE_NO_DATA_ASYNC_ALL: { picture: 'empty_sync', text: '已全部同步' },
  TYPE_NO_DATA_SUBSCRIBE: { picture: 'empty_subscription', text: '暂无订阅' },
  TYPE_NO_DATA_TASK: { picture: 'empty_task', text: '暂无任务' },
  TYPE_NETWORK_ERROR: { picture: 'empty_network', text: '网络异常' },
  TYPE_REQUEST_ERROR: { picture: 'empty_error', text: '加载失败' },
  TYPE_NO_HISTORY_CHECKLIST: { picture: 'empty_checklist', text: '暂无历史记录' },
  TYPE_NO_MESSAGE_CENTER: { picture: 'empty_message', text: '暂无消息' },
} as const;

export type NoDataType = keyof typeof kinds;

/**
 * Keeps the order of the table. The cast is needed because `Object.keys` returns plain strings.
 */
export const noDataTypes = Object.keys(kinds) as NoDataType[];

/**
 * Maps each name to itself, so `NoDataView.TYPE_NETWORK_ERROR` is the string 'TYPE_NETWORK_ERROR'
 * and fits the `type` prop.
 */
const types = Object.fromEntries(noDataTypes.map((type) => [type, type])) as { [Type in NoDataType]: Type };

interface Props {
  /**
   * Null or an empty text falls back to the text of the type.
   */
  text?: string | null;
  /**
   * Replaces only the picture. The text still follows `type`.
   */
  image?: ImageSourcePropType;
  type?: NoDataType;
  style?: StyleProp<ViewStyle>;
  /** Loads again. A tap anywhere on the view calls it. */
  onPress?: () => void;
}

function NoData({ text, image, type = 'TYPE_NO_DATA', style, onPress }: Props) {
  const kind = kinds[type];
  const body = (
    <>
      <Image source={image ?? loadIcon(kind.picture)} style={styles.picture} resizeMode="contain" />
      <AppText style={styles.text}>{text || t(kind.text)}</AppText>
    </>
  );
  if (!onPress) return <View style={[styles.view, style]}>{body}</View>;
  // Read at render and not in the style sheet, so a changed theme colour applies from the next
  // render.
  const border = { borderColor: AppTheme.primaryColor };
  // The button shape inside is a plain view without a handler, so a tap on it counts as a tap on
  // the whole.
  return (
    <Pressable style={[styles.view, style]} role="button" onPress={onPress}>
      {body}
      <View style={[styles.button, border]}>
        <AppText style={[styles.buttonText, { color: AppTheme.primaryColor }]}>{t('重新加载')}</AppText>
      </View>
    </Pressable>
  );
}

/** Shown instead of a list or page that is empty or could not be loaded. */
export const NoDataView = Object.assign(NoData, types, { NoDataImage: loadIcon('empty_data') });

const styles = StyleSheet.create({
  view: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 16 },
  picture: { width: 96, height: 72 },
  text: { fontSize: font.value, color: color.textSecond, textAlign: 'center' },
  button: {
    minHeight: size.target,
    justifyContent: 'center',
    paddingHorizontal: 24,
    borderWidth: 1,
    borderRadius: size.target / 2,
  },
  buttonText: { fontSize: font.value },
});
