/*
 * Lets the user pick a building of one section on the left and mark its floors as completed on the
 * right. The section comes from the index in the route params, and buildings and floors are
 * derived from `useFloors` on each render, so the page keeps no copy of them. A tap on a floor
 * asks for confirmation before `reportFloor` is dispatched.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, radius, size } from '#/core/tokens';
import type { ProgressFloor } from '#/services/statistics/imageProgress';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { reportFloor, useFloors } from './floors';

interface Props {
  navigation: Navigator;
  route: { params?: { item?: { selectedIndex?: number }; title?: string } };
}

/**
 * The caller creates `children` even when `isEmpty` is true, so they have to cope with an empty
 * list.
 */
function Column({ title, isEmpty, children }: { title: string; isEmpty: boolean; children: ReactNode }) {
  return (
    <>
      <AppText role="heading" aria-level={2} style={styles.title}>
        {title}
      </AppText>
      {isEmpty ? <NoDataView text={t('暂无数据')} /> : children}
    </>
  );
}

/** Reports the completed floors of a section, one by one. */
export default function ProjectImageProgressReportPage({ navigation, route }: Props) {
  const { item, title = t('进度填报') } = route.params ?? {};
  const dispatch = useDispatch<AppDispatch>();
  // Without an index the first section is used. An index beyond the end, or data that has not
  // arrived, gives an empty list and so the text for no data.
  const buildings = useFloors().segments[item?.selectedIndex ?? 0]?.children ?? [];
  // Holds a position and not the building itself, so a reload that brings new objects keeps the
  // selection as long as the order stays.
  const [selected, setSelected] = useState(0);
  // If position 2 is selected and the list shrinks to two buildings, `buildings[2]` is undefined
  // and the first one takes over. With no buildings the result is undefined, which leaves the
  // floors empty.
  const building = buildings[selected] ?? buildings[0];
  const floors = building?.children ?? [];
  // A report cannot be undone.
  const askToReport = (floor: ProgressFloor) =>
    ActionModal.alertConfirmNormal(t('该楼层已完成？'), `${building?.name ?? ''} ${floor.floorName}`, undefined, {
      text: t('确定'),
      // The dispatch happens only here, on confirmation. The page changes no floor itself: the
      // tile gets its colour and is disabled once `useFloors` delivers the floor as completed.
      onPress: () => void dispatch(reportFloor(floor)),
    });
  return (
    <Page navigation={navigation} title={title}>
      <View style={[styles.columns, inColumn.form]}>
        <View style={styles.buildings}>
          <Column title={t('选择楼栋')} isEmpty={!buildings.length}>
            <ScrollView role="radiogroup">
              {buildings.map((one, index) => {
                // Comparing with `building` instead of `selected` also marks the right row when
                // the first building has stepped in for a missing one.
                const on = one === building;
                return (
                  <Pressable
                    key={one.id}
                    role="radio"
                    aria-checked={on}
                    style={[styles.building, on && styles.chosen]}
                    onPress={() => setSelected(index)}
                  >
                    <AppText style={[styles.name, on && { color: AppTheme.imageTintColor }]}>{one.name}</AppText>
                  </Pressable>
                );
              })}
            </ScrollView>
          </Column>
        </View>
        <View style={styles.floors}>
          <Column title={t('选择楼层')} isEmpty={!floors.length}>
            <ScrollView contentContainerStyle={styles.grid}>
              {floors.map((floor) => (
                <Pressable
                  key={floor.id}
                  role="button"
                  disabled={floor.completed}
                  style={({ pressed }) => [
                    styles.floor,
                    floor.completed && { backgroundColor: AppTheme.imageTintColor },
                    pressed && styles.pressed,
                  ]}
                  onPress={() => askToReport(floor)}
                >
                  <AppText style={[styles.name, floor.completed && styles.done]}>{floor.floorName}</AppText>
                </Pressable>
              ))}
            </ScrollView>
          </Column>
        </View>
      </View>
    </Page>
  );
}

/**
 * The columns share the width 1 to 2. In a floors column of 240, the padding leaves 216: two tiles
 * need 88 + 8 + 88 = 184, a third would need 280, so two fit and grow to 104 each.
 */
const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row', backgroundColor: color.white },
  buildings: { flex: 1 },
  floors: { flex: 2, backgroundColor: color.page },
  title: { padding: 12, color: color.textSecond, fontSize: font.body, textAlign: 'center' },
  building: { minHeight: size.choiceRow, justifyContent: 'center', paddingHorizontal: 12 },
  chosen: { backgroundColor: color.page },
  name: { color: color.text, fontSize: font.value, textAlign: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 12 },
  floor: {
    flexGrow: 1,
    flexBasis: 88,
    minHeight: size.choiceRow,
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: radius.card,
    backgroundColor: '#EAEAEA',
  },
  pressed: { opacity: 0.5 },
  done: { color: color.white },
});
