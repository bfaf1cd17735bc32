/*
 * Shows each section with a tile per building and leads on to the completion times and to the
 * report form. Loading dispatches `fetchData`, and the outcome is read back through `useFloors`.
 * The same `load` serves the first display, a returning network, a change event and a manual
 * refresh.
 */
import { useCallback, useEffect } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { useReload } from '#/platform/events';
import { useNetworkReturns } from '#/platform/useReconnects';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { ProgressSegment } from '#/services/statistics/imageProgress';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { SectionListViewBase } from '#/widgets/lists/SectionListViewBase';
import { CHANGE_UNANSWERED } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { BuildingTile } from './BuildingTile';
import { fetchData, useFloors } from './floors';

interface Props {
  navigation: Navigator;
  /**
   * The params may be absent altogether, in which case the page gets no title.
   */
  route: { params?: { title?: string } };
}

/** The completed floors of the buildings in each section. */
export default function ProjectImageProgressPage({ navigation, route }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const { sections, error, isLoading } = useFloors();
  // `void` makes the callback return undefined, because an effect may return only a cleanup
  // function and not the result of a dispatch. `useCallback` keeps its identity, so the effect
  // below does not run after each render.
  const load = useCallback(() => void dispatch(fetchData()), [dispatch]);
  // The value is not used for anything but the effect's dependencies: when it changes, `load` runs
  // again.
  const returns = useNetworkReturns();
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again when the network is back
  useEffect(load, [load, returns]);
  useReload([CHANGE_UNANSWERED], load);

  // The report page uses `selectedIndex` to pick from `useFloors().segments`, so both must count
  // the sections in the same order. All tiles of a section get the same `maxFloor`, whatever their
  // own total. The button for reporting appears only for users with the right to edit progress.
  const renderSegment = ({ name = '', maxFloor, children }: ProgressSegment, selectedIndex: number) => (
    <View style={styles.segment}>
      <View style={styles.head}>
        <View style={[styles.mark, { backgroundColor: AppTheme.imageTintColor }]} />
        <AppText role="heading" aria-level={2} style={styles.name}>
          {name}
        </AppText>
        {AuthorityUtil.isProjectImageProgressEdit() && (
          <Pressable
            role="button"
            style={({ pressed }) => [styles.report, pressed && styles.pressed]}
            onPress={() =>
              storage.pushNext(navigation, 'ProjectImageProgressReportPage', {
                item: { selectedIndex },
                title: t('{{name}}进度填报', { name }),
              })
            }
          >
            <Image source={loadIcon('icon_inspection_form_edit')} style={styles.icon} />
            <AppText style={{ color: AppTheme.labelTextActionColor }}>{t('进度填报')}</AppText>
          </Pressable>
        )}
      </View>
      <View style={styles.buildings}>
        {children.map((building) => (
          <BuildingTile key={building.id} building={building} maxFloor={maxFloor} />
        ))}
      </View>
    </View>
  );
  // The list counts as page 0 until `sections` exists and as page 1 afterwards. `hasMore` is fixed
  // to false because one load brings all sections, so there is no next page to ask for.
  return (
    <Page
      navigation={navigation}
      title={route.params?.title}
      right={
        <BarItems.RightBarItem
          text={t('查看完成时间')}
          onPress={() => storage.pushNext(navigation, 'ProjectImageProgressListPage')}
        />
      }
      hasLongSides
    >
      <SectionListViewBase<ProgressSegment>
        dataArray={sections}
        error={error}
        isLoading={isLoading}
        page={sections ? 1 : 0}
        hasMore={false}
        onRefresh={load}
        renderKeyExtractor={({ id }) => String(id)}
        renderItemView={renderSegment}
      />
    </Page>
  );
}

/**
 * The name takes the free width of the head, which keeps the report button at the right edge
 * however short the name is.
 */
const styles = StyleSheet.create({
  segment: { marginTop: 10, backgroundColor: color.white },
  head: { minHeight: size.choiceRow, flexDirection: 'row', alignItems: 'center', paddingLeft: 16 },
  mark: { width: 4, height: 16, borderRadius: 2 },
  name: { flex: 1, marginLeft: 8, color: color.text, fontSize: font.value, fontWeight: 'bold' },
  report: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 16 },
  pressed: { opacity: 0.5 },
  icon: { width: size.iconSmall, height: size.iconSmall },
  buildings: { flexDirection: 'row', flexWrap: 'wrap', padding: 8 },
});
