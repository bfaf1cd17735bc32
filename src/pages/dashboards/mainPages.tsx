import type { ReactNode } from 'react';
import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { MenuEntry, MenuGroups } from '#/shell/menu';
import { BaseMainPage } from '#/shell/menu/mainPage';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

const orDefault = (entries: MenuEntry[], own: MenuEntry) => (entries.length ? entries : [own]);

const drawer: MenuEntry = {
  type: 'MainLeftDrawerBarItemView',
  icon: 'icon_main_drawer_white.png',
  options: { tintColor: '#FFFFFF' },
};

/** A dashboard that a menu configures, of the enterprise or of a project. */
export class NewModalPage extends BaseMainPage {
  addDefaults(groups: MenuGroups): MenuGroups {
    return { ...groups, leftBarItems: orDefault(groups.leftBarItems, drawer) };
  }

  /** Messages and links to other pages are available only in the header. */
  hasHeader(): boolean {
    return true;
  }

  renderDefaultTitle(): ReactNode {
    const { menuItem, route } = this.props;
    return <BarItems.TitleBarItem text={menuItem?.name ?? route?.params?.title} />;
  }

  /** While the user scrolls, the left buttons are hidden. Messages and tools stay. */
  headerGroups(): MenuGroups {
    return this.state.scrollMode ? { ...this.state, leftBarItems: [] } : this.state;
  }

  renderFloating(): ReactNode {
    if (!this.state.scrollMode) return null;
    return (
      <TouchTarget
        role="button"
        aria-label={t('回到顶部')}
        reach={0}
        style={styles.top}
        onPress={() => this.scroll.current?.scrollTo({ y: 0, animated: true })}
      >
        <Image source={loadIcon('icon_inspection_form_top')} style={styles.icon} />
      </TouchTarget>
    );
  }
}

/** The dashboard of all design work. Its sections don't depend on the menu. */
export class PellovDashboardPage extends NewModalPage {
  addDefaults(groups: MenuGroups): MenuGroups {
    return {
      ...super.addDefaults(groups),
      headers: orDefault(groups.headers, { type: 'PellovDashboardCarouselView' }),
      sections: [{ id: 'PellovDashboardView', type: 'PellovDashboardView', children: [] }],
    };
  }
}

const SIZE = 50;

const styles = StyleSheet.create({
  top: { position: 'absolute', right: 10, bottom: 10, width: SIZE, height: SIZE },
  icon: { width: SIZE, height: SIZE },
});
