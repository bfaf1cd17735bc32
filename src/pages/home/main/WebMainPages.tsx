import { useFocusEffect } from '@react-navigation/native';
import { type ReactNode, use, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLatest } from '#/platform/useLatest';
import type { MenuEntry, MenuGroups } from '#/shell/menu';
import { BaseMainPage, type PageLayout } from '#/shell/menu/mainPage';
import { BarItems } from '#/widgets/header/BarItems';
import { InSight } from '#/widgets/tabs/inSight';
import { drawerButton, orDefault } from './ProjectMainPage';

const organisationButton: MenuEntry = { type: 'GlobalLeftDrawerBarItemView', icon: 'icon_main_drawer_white.png' };
const organisationName: MenuEntry = { type: 'OrgTitleBarItemView' };
const messages: MenuEntry[] = [
  { type: 'MainRightMessageBarItemView', icon: 'icon_my_message_white.png' },
  { type: 'NumberMessageBadgeView' },
];

/** A home page with a web module below a fixed header. */
export class H5MainPage extends BaseMainPage {
  /** The web module needs the whole page, so there are no bands. */
  addDefaults(groups: MenuGroups): MenuGroups {
    return { ...groups, headers: [] };
  }

  renderDefaultTitle(): ReactNode {
    const { menuItem, route } = this.props;
    return <BarItems.TitleBarItem text={menuItem?.name ?? route?.params?.title} />;
  }

  renderSections({ headerHeight }: PageLayout, _hasBand: boolean): ReactNode {
    return (
      <View style={[styles.fill, { paddingTop: headerHeight }]}>
        {this.state.sections.map((section) => this.renderSection(section, false, styles.fill))}
      </View>
    );
  }
}

/** The same page, with default buttons for parts of the header that the menu leaves empty. */
const withDefaults = (own: Partial<Record<'leftBarItems' | 'titleBarItems' | 'rightBarItems', MenuEntry[]>>) =>
  class extends H5MainPage {
    addDefaults(groups: MenuGroups): MenuGroups {
      const { leftBarItems = [], titleBarItems = [], rightBarItems = [] } = own;
      return {
        ...super.addDefaults(groups),
        leftBarItems: orDefault(groups.leftBarItems, ...leftBarItems),
        titleBarItems: orDefault(groups.titleBarItems, ...titleBarItems),
        rightBarItems: orDefault(groups.rightBarItems, ...rightBarItems),
      };
    }
  };

const left = { leftBarItems: [organisationButton] };
const title = { titleBarItems: [organisationName] };
const right = { rightBarItems: messages };

export const H5MainPageL = withDefaults(left);
export const H5MainPageR = withDefaults(right);
export const H5MainPageT = withDefaults(title);
export const H5MainPageLR = withDefaults({ ...left, ...right });
export const H5MainPageLTR = withDefaults({ ...left, ...title, ...right });

/** A component, because the page is a class and can't use hooks. */
const EachReturn = ({ run }: { run: () => void }) => {
  const latest = useLatest({ run, isInSight: use(InSight) });
  useFocusEffect(
    useCallback(() => {
      if (latest.current.isInSight) latest.current.run();
    }, []),
  );
  return null;
};

/** A project's home page with a web module, which is reloaded whenever the user returns to it. */
export class H5ProjectPage extends H5MainPage {
  private web: { reloadPage(): void } | undefined;

  addDefaults(groups: MenuGroups): MenuGroups {
    return {
      ...groups,
      leftBarItems: orDefault(groups.leftBarItems, drawerButton),
      headers: orDefault(groups.headers, { type: 'SectionHeaderDefaultView' }),
    };
  }

  renderDefaultTitle(): ReactNode {
    return null;
  }

  sectionExtra(): object {
    return {
      onRef: (web: { reloadPage(): void }) => {
        this.web = web;
      },
    };
  }

  renderSections(layout: PageLayout, hasBand: boolean): ReactNode {
    const { width, headerHeight } = layout;
    return (
      <View style={styles.fill}>
        <EachReturn run={() => this.web?.reloadPage()} />
        {/* Hidden while the web module is full screen. */}
        {headerHeight > 0 &&
          this.renderPlaced(this.state.headers, {
            marginTop: -headerHeight,
            width,
            callback: this.refreshPortal,
          })}
        {super.renderSections(hasBand ? { ...layout, headerHeight: 0 } : layout, hasBand)}
      </View>
    );
  }
}

/** Only the sections of a menu, with its name as the title. */
export class LayoutMainPage extends BaseMainPage {
  addDefaults({ sections, ...others }: MenuGroups): MenuGroups {
    const empty = Object.fromEntries(Object.keys(others).map((place) => [place, []]));
    return { ...others, ...empty, sections };
  }

  renderDefaultTitle(): ReactNode {
    return <BarItems.TitleBarItem text={this.props.menuItem?.name ?? this.props.route?.params?.title} />;
  }
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
