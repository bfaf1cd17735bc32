/*
 * Arranges the entries of a menu in a PageHeader: left buttons, a title and right buttons. Menu
 * entries take precedence over the defaults, so the given title and the toolkits appear only where
 * titleBarItems or rightBarItems are empty. The find function passes through to the bar items,
 * which use it to choose a view for an entry.
 */
import { type ReactNode, use } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { AnyComponent } from '#/core/registry';
import { AppTheme } from '#/core/theme';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FullScreen } from '../fullScreen';
import type { MenuGroups } from '../menuGroups';
import type { MenuEntry, MenuNavigation } from '../menuTypes';
import { MenuBarItems, MenuBarTitle, ToolkitBarItems } from './barItems';

interface Props {
  groups: Pick<MenuGroups, 'leftBarItems' | 'titleBarItems' | 'rightBarItems' | 'toolkits'>;
  navigation: MenuNavigation;
  /** Returns the view for an entry. */
  find: (entry: MenuEntry) => AnyComponent | undefined;
  /** The page was opened from another one. */
  hasWayBack?: boolean;
  /** Shown if the menu names no title. */
  title?: ReactNode;
  /** Shown behind the header. */
  picture?: ReactNode;
  /**
   * Goes to the outermost element: the PageHeader itself, or the View around it if there is a
   * picture.
   */
  style?: StyleProp<ViewStyle>;
}

/** The buttons and the title that a menu places above a home page. */
export function MenuHeader({ groups, navigation, find, hasWayBack, title, picture, style }: Props) {
  const { leftBarItems, titleBarItems, rightBarItems, toolkits } = groups;
  const shared = { navigation, find };
  // In full screen the header is left out altogether, with its picture and back button.
  if (use(FullScreen).isFull) return null;
  const header = (
    <PageHeader
      column="full"
      hasLongSides
      style={picture ? styles.clear : style}
      left={
        <>
          {hasWayBack && <BarItems top navigation={navigation} />}
          <MenuBarItems {...shared} entries={leftBarItems} />
        </>
      }
      title={titleBarItems.length ? <MenuBarTitle {...shared} entries={titleBarItems} /> : title}
      right={
        rightBarItems.length ? (
          <MenuBarItems {...shared} entries={rightBarItems} />
        ) : (
          <ToolkitBarItems {...shared} entries={toolkits} />
        )
      }
    />
  );
  // With a picture, the PageHeader is transparent and the View supplies the ground colour. The
  // caller's style comes last there, so a transparent background from BaseMainPage overrides
  // navBarColor.
  if (!picture) return header;
  return (
    <View style={[styles.ground, { backgroundColor: AppTheme.navBarColor }, style]}>
      {picture}
      {header}
    </View>
  );
}

/**
 * Clips a picture that is taller than the header. HeaderPicture, for example, is 240 high at a
 * width of 375.
 */
const styles = StyleSheet.create({ ground: { overflow: 'hidden' }, clear: { backgroundColor: 'transparent' } });
