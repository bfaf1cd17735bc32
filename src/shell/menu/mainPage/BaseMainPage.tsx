import { Component, createRef, type ReactNode } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import { namedPage } from '#/core/pages';
import type { AnyComponent } from '#/core/registry';
import { storage } from '#/core/session';
import { color, font, size, space } from '#/core/tokens';
import { emit } from '#/platform/events';
import { pageOf } from '#/rights/pageRights';
import { refreshToken } from '#/services/account';
import { reachesServer, useHasReachedServer, worksOffline } from '#/transport/network/connection';
import { markRepliesStale } from '#/transport/responseCache';
import { AppText } from '#/widgets/AppText';
import { BelowHeader } from '#/widgets/header/headerContexts';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';
import { reloadHome, updateProjectName } from '../../reloadHome';
import { AppBadgeTimerView } from '../appBadge/AppBadgeTimerView';
import { openAfterRights } from '../launch';
import { type MenuGroups, menuChildren, sortMenu } from '../menuGroups';
import type { MenuEntry, MenuGroup, MenuNavigation } from '../menuTypes';
import { pageParams } from '../onItemEntry';
import { MenuOrganisation } from '../useItemEntry';
import { BelowBand, type PageLayout, SectionColumns, WithLayout } from './layout';
import { type MainPageLook, type NamedEntry, plainLook } from './look';
import { MenuHeader } from './MenuHeader';
import { PictureTiles } from './PictureTiles';
import { PlacedView } from './PlacedView';

export interface MainPageProps {
  navigation: MenuNavigation;
  /** The menu that the page shows. By default, the one that the route names. */
  menuId?: Id;
  /** The menu entry of this page in the home frame. */
  menuItem?: MenuEntry;
  /** Set by the home frame. Counts how often the menu has been loaded since the page was created. */
  menuUpdate?: number;
  /**
   * Set by the home frame: the organisation whose menus and rights the page shows. By default, the one that the route
   * names, or the current one.
   */
  organisation?: Id;
  route?: { params?: { menuId?: Id; title?: string; organisation?: Id } };
}

interface MainPageState extends MenuGroups {
  /** False while the user drags an app in a section. */
  scrollEnabled: boolean;
  /** The page has scrolled, so its texts pass below the header, which then needs a background. */
  scrollMode: boolean;
}

const REFRESH_DELAY = 100;

/**
 * Shows the entries below a web module until the server can be reached. Then the module stays, even if the network is
 * lost, because the user may be working in it.
 */
const OnceReached = ({ substitute, children }: { substitute: ReactNode; children: ReactNode }) =>
  useHasReachedServer() ? children : substitute;

/** A home page as a menu of the portal describes it: buttons in the header, bands above, sections, bands below. */
export class BaseMainPage<Props extends MainPageProps = MainPageProps> extends Component<Props, MainPageState> {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private mounted = false;
  /** Lets a page scroll itself, for example back to the top. */
  protected readonly scroll = createRef<ScrollView>();
  /** Stored, because a message can temporarily open another project above this page. */
  private readonly project = String(
    this.props.organisation ?? this.props.route?.params?.organisation ?? storage.loadProject(),
  );

  constructor(props: Props) {
    super(props);
    this.state = { ...this.addDefaults(this.initMenus()), scrollEnabled: true, scrollMode: false };
  }

  /** Called once the page is shown. */
  init(): void {
    // The pages of projects override this to prepare the project.
  }

  /** The organisation whose menus and rights the page shows. */
  loadProjectId(): string {
    return this.project;
  }

  /** Fills the places that the menu leaves empty. */
  addDefaults(groups: MenuGroups): MenuGroups {
    return groups;
  }

  look(): MainPageLook {
    return plainLook;
  }

  renderDefaultTitle(): ReactNode {
    return null;
  }

  /** Shown behind the header of a page without bands. */
  renderHeaderPicture(): ReactNode {
    return null;
  }

  /** Shown between the bands and the sections. */
  renderTop(): ReactNode {
    return null;
  }

  private initMenus(): MenuGroups {
    const { menuId, route } = this.props;
    return sortMenu(menuChildren(menuId ?? route?.params?.menuId ?? '', this.loadProjectId()));
  }

  componentDidMount() {
    this.mounted = true;
    // Wait until the next frame has been drawn, so that the apps respond first.
    requestAnimationFrame(() => setTimeout(() => this.mounted && this.init()));
  }

  componentDidUpdate(before: Props) {
    if (before.menuUpdate !== this.props.menuUpdate) this.updateSections();
  }

  componentWillUnmount() {
    this.mounted = false;
    clearTimeout(this.timer);
  }

  /** Updates the sections only. The header and the bands stay unchanged. */
  private updateSections(): void {
    const { sections } = this.addDefaults(this.initMenus());
    this.setState({ sections });
  }

  /** Loads the rights and the menu again. */
  refreshPortal = (): void => {
    Toast.loading(`${t('加载中')}...`, 2);
    if (EditionConfig.isHasRefreshTokenAuthorities?.()) {
      refreshToken().catch((error: unknown) => logError('refreshToken', error));
    }
    markRepliesStale();
    clearTimeout(this.timer);
    this.timer = setTimeout(() => reloadHome(storage.loadProject(), this.onRefreshed), REFRESH_DELAY);
  };

  private onRefreshed = (ok: boolean): void => {
    if (!this.mounted) return;
    if (!ok) {
      Toast.info(t('获取权限失败, code: 002'), 1.5);
      return;
    }
    if (reachesServer()) updateProjectName(this.project);
    emit('TASK_APPROVAL_LIST_MAIN', {});
    this.updateSections();
    // Without a message, tapping the project's name would seem to do nothing.
    if (reachesServer()) Toast.success(t('已刷新'), 1);
    else Toast.info(worksOffline() ? t('离线模式，使用已下载的数据') : t('暂无网络，请稍后重试'), 2);
  };

  /** Opens the entry of a picture tile. */
  onPress = (entry: MenuEntry): void => {
    const launch = {
      moduleCode: entry.moduleCode,
      organisation: this.loadProjectId(),
      text: `${t('加载中')}...`,
      failure: t('加载权限失败，请稍后重试'),
    };
    openAfterRights(launch, () => {
      const [page, data] = pageOf(entry);
      if (page)
        storage.pushNext(this.props.navigation, namedPage(page), { ...pageParams(entry), ...(data && { data }) });
    });
  };

  private onScrollEnabled = (scrollEnabled: boolean): void => this.setState({ scrollEnabled });

  findView = (entry: NamedEntry): AnyComponent | undefined => {
    for (const name of this.look().namesOf(entry)) {
      const view = name ? findViewByKey(name) : undefined;
      if (view) return view;
    }
    return undefined;
  };

  /** A section can also be a whole page. */
  findSection(entry: MenuGroup): AnyComponent | undefined {
    for (const name of this.look().namesOf(entry)) {
      const view = name ? (findViewByKey(name) ?? findPageByKey(name)) : undefined;
      if (view) return view;
    }
    return undefined;
  }

  sectionTitle({ type, name }: MenuGroup): string | undefined {
    return type ? undefined : name;
  }

  /** Additional props for the views of sections. */
  sectionExtra(): object {
    return { onScrollEnabled: this.onScrollEnabled };
  }

  renderSection(section: MenuGroup, isBelowBand: boolean, style?: StyleProp<ViewStyle>): ReactNode {
    const { navigation } = this.props;
    const title = this.sectionTitle(section);
    const tiles = <PictureTiles entries={section.children} onPress={this.onPress} />;
    const content = (
      <PlacedView entry={section} navigation={navigation} view={this.findSection(section)} extra={this.sectionExtra()}>
        {tiles}
      </PlacedView>
    );
    const hasSubstitute = section.type === 'ThirdView' && section.children.length > 0;
    return (
      <View key={section.id} style={style}>
        {!!title && (
          <AppText role="heading" style={styles.sectionTitle}>
            {title}
          </AppText>
        )}
        <BelowBand value={isBelowBand && !title}>
          {hasSubstitute ? <OnceReached substitute={tiles}>{content}</OnceReached> : content}
        </BelowBand>
      </View>
    );
  }

  protected renderPlaced(entries: MenuEntry[], extra: object): ReactNode {
    const { navigation } = this.props;
    return entries.map((entry) => (
      <PlacedView
        key={`${entry.id} ${entry.type}`}
        {...{ entry, navigation, extra }}
        view={this.findView(entry)}
        silent
      />
    ));
  }

  /** The menu entries for the header. */
  headerGroups(): MenuGroups {
    return this.state;
  }

  /** Whether the page has a header with buttons and a title. */
  hasHeader(): boolean {
    return !this.props.menuItem?.config?.headerHide;
  }

  renderHeader(isSolid: boolean): ReactNode {
    const { navigation, menuUpdate } = this.props;
    if (!this.hasHeader()) return null;
    return (
      <MenuHeader
        groups={this.headerGroups()}
        navigation={navigation}
        find={this.findView}
        hasWayBack={menuUpdate === undefined}
        title={this.renderDefaultTitle()}
        picture={this.renderHeaderPicture()}
        style={[styles.header, !isSolid && styles.clear]}
      />
    );
  }

  /** Whether the menu contains nothing for the user. */
  isEmpty(): boolean {
    return !this.state.sections.length;
  }

  /** Shown below the header of an empty page. */
  renderNothing(): ReactNode {
    return <NoDataView text={t('未授权，请联系管理员获取！')} />;
  }

  /** The content below the header. If there are bands, it also extends behind the header. */
  renderSections({ width, headerHeight }: PageLayout, hasBand: boolean): ReactNode {
    const { sections, headers, footers, scrollEnabled, scrollMode } = this.state;
    const top = this.renderTop();
    const onScroll = ({
      nativeEvent: { contentOffset, layoutMeasurement },
    }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const isScrolled = contentOffset.y > 0;
      // While another page covers this one, browsers report that it is scrolled to the top.
      if (layoutMeasurement.height && isScrolled !== scrollMode) this.setState({ scrollMode: isScrolled });
    };
    return (
      <ScrollView
        ref={this.scroll}
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        scrollEnabled={scrollEnabled}
        scrollEventThrottle={16}
        onScroll={onScroll}
        contentContainerStyle={!hasBand && { paddingTop: headerHeight + space.card }}
      >
        <BelowBand value>
          {this.renderPlaced(headers, { marginTop: -headerHeight, width, callback: this.refreshPortal })}
        </BelowBand>
        {top}
        <SectionColumns>
          {sections.map((section, index) => this.renderSection(section, hasBand && !top && index === 0))}
        </SectionColumns>
        {footers.length ? this.renderPlaced(footers, { width }) : <View style={styles.end} />}
      </ScrollView>
    );
  }

  /** Shown over the page. */
  renderFloating({ width }: PageLayout): ReactNode {
    return this.renderPlaced(this.state.floatBarItems, { width });
  }

  private renderPage = ({ width, headerHeight }: PageLayout): ReactNode => {
    const hasHeader = this.hasHeader();
    const layout = { width, headerHeight: hasHeader ? headerHeight : headerHeight - size.header };
    const { headers, scrollMode } = this.state;
    const ground = { backgroundColor: this.look().ground() };
    if (this.isEmpty()) {
      return (
        <View style={[styles.page, ground]}>
          {this.renderHeader(true)}
          <View style={[styles.page, { paddingTop: layout.headerHeight }]}>{this.renderNothing()}</View>
        </View>
      );
    }
    const hasBand = headers.some(this.findView);
    return (
      <View style={[styles.page, ground]}>
        <AppBadgeTimerView />
        {this.renderHeader(scrollMode || !hasBand)}
        <BelowHeader value={hasHeader}>{this.renderSections(layout, hasBand)}</BelowHeader>
        {this.renderFloating(layout)}
      </View>
    );
  };

  render(): ReactNode {
    return (
      <MenuOrganisation value={this.loadProjectId()}>
        <WithLayout>{this.renderPage}</WithLayout>
      </MenuOrganisation>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Shown over the page, but before it in the order for keyboards and screen readers.
  header: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  clear: { backgroundColor: 'transparent' },
  sectionTitle: { padding: 12, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
  end: { height: 36 },
});
