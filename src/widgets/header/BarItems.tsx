import { type ReactNode, use } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { font } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { setNextAppearance } from '../touches';
import { BarItem, type BarOptions, useBarTint } from './BarItem';
import { HeaderContext } from './headerAction';
import { HasBackButton } from './headerContexts';

export interface BarNavigation {
  goBack(): void;
  canGoBack?(): boolean;
}

interface BackProps {
  navigation?: BarNavigation;
  options?: BarOptions | null;
  /** Called before going back. The page answers true to go back, or false if it does that itself. */
  needBack?: (answer: (goBack: boolean) => void) => void;
}

interface Props extends BackProps {
  /** The page may be the first one of its stack, and then it has no back button. */
  top?: boolean;
  /** The page's menu entry, which the root frame marks as current. */
  currentItem?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

function LeftTopBarItem({ navigation, options, needBack }: BackProps) {
  const hasWayBack = use(HasBackButton);
  const { backButton } = use(HeaderContext);
  if (!hasWayBack) return null;
  const goBack = () => {
    if (backButton.current) return backButton.current();
    setNextAppearance('back');
    navigation?.goBack();
  };
  return (
    <BarItem
      text={EditionConfig.customBack() || undefined}
      imageSource={loadIcon('icon_back_white')}
      label={t('返回')}
      options={options}
      onPress={() => (needBack ? needBack((allowed) => allowed && goBack()) : goBack())}
    />
  );
}

/** A group of header buttons. Without children, it contains the back button. */
function BarItemGroup({ top, style, children, ...back }: Props) {
  const first = top && back.navigation?.canGoBack?.() === false;
  return <View style={[styles.group, style]}>{children ?? (!first && <LeftTopBarItem {...back} />)}</View>;
}

interface TitleProps {
  text?: string;
  textStyle?: StyleProp<TextStyle>;
  options?: BarOptions | null;
}

function TitleBarItem({ text, textStyle, options }: TitleProps) {
  const tint = useBarTint(options);
  return (
    <AppText role="heading" aria-level={1} numberOfLines={1} style={[styles.title, { color: tint }, textStyle]}>
      {text}
    </AppText>
  );
}

const SpaceBarItem = () => <View style={styles.space} />;

export const BarItems = Object.assign(BarItemGroup, {
  TitleBarItem,
  LeftBarItem: BarItem,
  RightBarItem: BarItem,
  LeftTopBarItem,
  SpaceBarItem,
});

const styles = StyleSheet.create({
  group: { flexDirection: 'row', alignItems: 'center' },
  title: { fontSize: font.dialogButton, fontWeight: 'bold', textAlign: 'center' },
  space: { width: 8 },
});
