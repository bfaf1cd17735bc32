import { useNavigation } from '@react-navigation/native';
import { useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { lockPortrait } from '#/platform/orientation';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';
import { QRNTabBar } from '#/widgets/tabs/QRNTabBar';
import { closeStatistics } from './actions';
import { ChartsView } from './ChartsView';

const tabs = [
  { title: '质量', type: 'quality' },
  { title: '安全', type: 'safety' },
] as const;

/** How many problems the project has, whose they are, and whether they are mended in time. */
export default function StatisticsContainer({ navigation }: { navigation: Navigator }) {
  const dispatch = useDispatch<AppDispatch>();
  const page = useNavigation();
  const [active, setActive] = useState(0);
  const [opened, setOpened] = useState<ReadonlySet<number>>(new Set([0]));
  useLayoutEffect(() => page.setOptions({ gestureEnabled: false }), [page]);
  useEffect(() => lockPortrait(), []);
  useEffect(() => () => dispatch(closeStatistics()), [dispatch]);

  const show = (index: number) => {
    setActive(index);
    setOpened((before) => new Set(before).add(index));
  };
  return (
    <Page
      navigation={navigation}
      column="full"
      title={
        <>
          <AppText role="heading" aria-level={1} style={styles.heard}>
            {t('统计分析')}
          </AppText>
          <QRNTabBar tabs={tabs.map(({ title }) => ({ title: t(title) }))} activeTab={0} goToTab={show} />
        </>
      }
    >
      {tabs.map(
        ({ type }, index) =>
          opened.has(index) && (
            <View key={type} style={index === active ? styles.shown : styles.hidden}>
              <ChartsView type={type} navigation={navigation} />
            </View>
          ),
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  shown: { flex: 1 },
  hidden: { display: 'none' },
  /** The tabs stand in its place for those who see. */
  heard: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent' },
});
