import type { ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { ListRowItem } from '#/widgets/rows/ListRowItem';
import type { SeparatorKind } from '#/widgets/rows/SeparatorItem';

export interface DetailLinkRowProps {
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  /** The chosen value: a text or a view. */
  content?: ReactNode;
  /** Shown in grey if there is no content. */
  placeholder?: string;
  /** Shown instead of the placeholder if the content couldn't be loaded. */
  problem?: string;
  /** The content is being loaded. */
  busy?: boolean;
  placeholderStyle?: StyleProp<TextStyle>;
  detailStyle?: StyleProp<TextStyle>;
  ellipsizeMode?: 'head' | 'middle' | 'tail' | 'clip';
  numberOfLines?: number;
  topSeparator?: SeparatorKind;
  bottomSeparator?: SeparatorKind;
  onPress?: (() => void) | null;
  hideArrow?: boolean;
  showStar?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A form row with a title on the left and the chosen value on the right. A press opens the choice. */
export function DetailLinkRow(props: DetailLinkRowProps) {
  const { title = '', content, placeholder = '', problem, busy, onPress, hideArrow = false } = props;
  const text = content || problem || placeholder;
  const look = content ? props.detailStyle : problem ? styles.problem : [styles.hint, props.placeholderStyle];
  const detail =
    busy && !content ? (
      <View style={styles.busy}>
        <AppText style={styles.hint}>{placeholder}</AppText>
        <ActivityIndicator size="small" color={color.hint} accessibilityLabel={t('加载中')} />
      </View>
    ) : (
      text
    );
  return (
    <RequiredStarView showStar={props.showStar} style={props.style}>
      <ListRowItem
        title={title}
        titleStyle={[styles.title, props.titleStyle]}
        detail={detail}
        detailStyle={look}
        ellipsizeMode={props.ellipsizeMode}
        numberOfLines={props.numberOfLines}
        topSeparator={props.topSeparator ?? 'none'}
        bottomSeparator={props.bottomSeparator ?? 'full'}
        disabled={!onPress}
        hideArrow={hideArrow}
        onPress={onPress}
      />
    </RequiredStarView>
  );
}

const styles = StyleSheet.create({
  title: { maxWidth: '60%', color: color.text },
  hint: { color: color.hint, fontSize: font.value },
  problem: { color: color.errorText, fontSize: font.value },
  // The content may replace this view during a press. Without events here, the row gets the press and it isn't lost.
  busy: {
    pointerEvents: 'none',
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    marginLeft: 12,
  },
});
