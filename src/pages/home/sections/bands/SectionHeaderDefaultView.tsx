/*
 * Draws the coloured band of a home page and serves as the base class for its variants. `render`
 * hands over to `renderHeaderView`, which puts the band together from small methods for height,
 * picture, project and tenant. Subclasses replace single methods and leave the layout alone. The
 * texts come from the session storage at each render, while the height is state that follows the
 * measured project name.
 */
import { Component, type ReactNode } from 'react';
import { type ImageSourcePropType, type LayoutChangeEvent, Pressable, StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { on } from '#/platform/events';
import { PROJECT_SETUP_CHANGED } from '#/services/projectSetup';
import type { HeaderViewProps } from '#/shell/menu';
import { HeaderPicture, Skyline } from '#/shell/menu/mainPage';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * Heights of the band before `marginTop` is subtracted, for a project name on one line and on two.
 */
const oneLine = 102;
const twoLines = 122;
const nameLineHeight = 33;

/** The band at the top of a home page, with the names of project and tenant. Its picture extends behind the header. */
export class SectionHeaderDefaultView extends Component<HeaderViewProps, { viewHeight: number }> {
  state = { viewHeight: oneLine };
  private stop?: () => void;

  /** The project may be renamed on a page above. */
  componentDidMount() {
    // The name is read from storage during render and is neither a prop nor state, so React would
    // not notice the change without a forced update.
    this.stop = on(PROJECT_SETUP_CHANGED, () => this.forceUpdate());
  }

  componentWillUnmount() {
    this.stop?.();
  }

  getViewHeight(): number {
    return this.state.viewHeight;
  }

  /**
   * The tenant's logo picture is used only if it is enabled and an icon is found for its name.
   * Otherwise the standard picture is used.
   */
  getBgImage(): ImageSourcePropType | undefined {
    const { enabled, name } = TenantCustomConfig.commonCustomConfig().logo ?? {};
    return (enabled ? loadIcon(name) : undefined) ?? loadIcon('icon_main_top_bg');
  }

  renderPicture(): ReactNode {
    return <Skyline source={this.getBgImage()} />;
  }

  getTextColor(): string {
    return EditionConfig.isForceWhiteTheme() ? color.text : AppTheme.navBarTintColor;
  }

  onChangeProject = (): void => this.props.callback?.();

  /**
   * One line measures about 33 and two about 66, so the limit of 49.5 tells them apart even if the
   * measured height is slightly off.
   */
  private onNameLayout = ({ nativeEvent }: LayoutChangeEvent): void => {
    if (nativeEvent.layout.height > nameLineHeight * 1.5) this.setState({ viewHeight: twoLines });
  };

  renderProjectItemView(onPress: () => void, projectName: string): ReactNode {
    return (
      <Pressable role="button" onPress={onPress}>
        <AppText
          role="heading"
          aria-level={1}
          numberOfLines={2}
          style={[styles.project, { color: this.getTextColor() }]}
          onLayout={this.onNameLayout}
        >
          {projectName}
        </AppText>
      </Pressable>
    );
  }

  /**
   * Null means there is no tenant line. The enterprise band relies on this to leave out its
   * heading as well.
   */
  renderTenantItemView(): ReactNode {
    const name = storage.getTenantName();
    if (!name || EditionConfig.forceSingleTenant()) return null;
    return (
      <AppText numberOfLines={2} style={[styles.tenant, { color: this.getTextColor() }]}>
        {name}
      </AppText>
    );
  }

  /**
   * A negative `marginTop` makes the band taller: 102 - (-44) = 146. The texts keep their 102 at
   * the bottom, because the band aligns its content to the end, and the picture fills the 44 above
   * them.
   */
  renderHeaderView(width: number, marginTop: number): ReactNode {
    const height = this.getViewHeight();
    return (
      <View style={[styles.band, { height: height - marginTop, backgroundColor: AppTheme.navBarColor }]}>
        {this.renderPicture()}
        <View style={[styles.texts, { width, minHeight: height }]}>
          {this.renderProjectItemView(this.onChangeProject, storage.loadChosenProjectName())}
          {this.renderTenantItemView()}
        </View>
      </View>
    );
  }

  render(): ReactNode {
    const { width, marginTop } = this.props;
    return this.renderHeaderView(width, marginTop);
  }
}

/** The same band with the picture of the tenant's theme. */
export class SectionHeaderDefaultViewV5 extends SectionHeaderDefaultView {
  /**
   * The inherited picture is the fallback if the theme names none.
   */
  renderPicture(): ReactNode {
    return <HeaderPicture source={loadIcon(AppTheme.themeConfig.navStyle?.navBgImage, this.getBgImage())} />;
  }
}

const styles = StyleSheet.create({
  band: { justifyContent: 'flex-end', marginBottom: space.card, overflow: 'hidden' },
  texts: { paddingHorizontal: 20, paddingTop: 4 },
  project: { fontSize: 22, fontWeight: 'bold', lineHeight: nameLineHeight },
  tenant: { fontSize: font.body, opacity: 0.85 },
});
