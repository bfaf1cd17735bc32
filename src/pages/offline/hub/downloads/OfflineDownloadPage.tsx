/*
 * Builds the hub for offline data with three tabs: what can be downloaded, what is stored, and
 * what is being transferred. The first two tabs render the same rows through Entries but open
 * their pages with opposite flags, and the third is TransferList. Both load their records again on
 * transferTopics, so dots and the measurement row follow the transfers.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { PageName } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { jobsOf } from '#/offline/bills';
import { predicates } from '#/rights/predicates';
import type { MenuNavigation } from '#/shell/menu';
import { SettingRow } from '#/shell/settingRows';
import { Badge } from '#/widgets/Badge';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import { refuseToCache } from '../refuseToCache';
import { TransferList } from './TransferList';
import { loadTransfers, type Transfer, transferTopics } from './transfers';

type HubNavigation = Navigator & MenuNavigation;

interface PaneProps {
  navigation: HubNavigation;
}

/**
 * Spread into the page parameters by files, so these keys reach StageSelectPage unchanged. Both
 * entries open that page and differ in these values.
 */
const models = { type: 'MODEL', dataType: '模型文件' };
const drawings = { type: 'DRAWING', dataType: '图纸文件' };

interface Entry {
  name: string;
  icon: string;
  kind: Transfer['kind'];
  open: () => void;
}

/**
 * A row gets a dot when its kind is in marked. Leaving marked out, as Stored does, or passing it
 * before it has loaded shows no dots. The name serves as key and id, so names must differ within a
 * list.
 */
function Entries({ entries, navigation, marked }: { entries: Entry[]; marked?: readonly string[] } & PaneProps) {
  return (
    <ScrollView contentContainerStyle={styles.rows}>
      {entries.map(({ name, icon, kind, open }) => (
        <SettingRow
          key={name}
          menuItem={{ id: name, name, icon, local: true }}
          navigation={navigation}
          extra={marked?.includes(kind) && <Badge type="dot" />}
          onPress={open}
        />
      ))}
    </ScrollView>
  );
}

/** The data that can be downloaded. A dot marks running downloads. */
function Offered({ navigation }: PaneProps) {
  // Several transfers of one kind give the same kind repeatedly, which does no harm because the
  // list is only searched.
  const { record: moving } = useRecord({
    load: async () => (await loadTransfers()).map(({ kind }) => kind as string),
    query: null,
    reloadOn: transferTopics,
  });
  // Returns a handler, so refuseToCache is asked at the press and not while rendering. Opening
  // stored data below skips this check.
  const open = (page: PageName, params?: Record<string, unknown>) => () => {
    if (!refuseToCache()) storage.pushNext(navigation, page, params);
  };
  // The argument is spread last and would win over a default of the same name.
  const files = (what: object) => ({ fileId: 0, isDownloadPage: true, downloadedPage: false, top: false, ...what });
  const entries: Entry[] = [
    { name: t('模型'), icon: 'icon_main_model', kind: 'model', open: open('StageSelectPage', files(models)) },
    { name: t('图纸'), icon: 'icon_main_drawing', kind: 'blueprint', open: open('StageSelectPage', files(drawings)) },
  ];
  // Users without this right see models and drawings only. unshift puts the measurement row first.
  if (predicates.isMeasurementShow()) {
    const open_ = open('MeasurementConditionPage');
    entries.unshift({ name: t('实测实量'), icon: 'icon_main_measurement', kind: 'measurement', open: open_ });
  }
  return <Entries {...{ entries, navigation }} marked={moving} />;
}

/** The data on the device, which is available offline. */
function Stored({ navigation }: PaneProps) {
  // The answer is wrapped in an object so that "none stored" differs from "not loaded yet". With a
  // bare false, the check below would show the loading view forever.
  const { record: hasMeasurements } = useRecord({
    load: async () => ({ isAny: (await jobsOf('measurement')).length > 0 }),
    query: null,
    reloadOn: transferTopics,
  });
  if (!hasMeasurements) return <LoadingView />;
  const open = (page: PageName, params?: Record<string, unknown>) => () => storage.pushNext(navigation, page, params);
  const files = (what: object) => ({ fileId: 0, isDownloadPage: false, downloadedPage: true, top: false, ...what });
  const entries: Entry[] = [
    { name: t('模型'), icon: 'icon_main_model', kind: 'model', open: open('StageSelectPage', files(models)) },
    { name: t('图纸'), icon: 'icon_main_drawing', kind: 'blueprint', open: open('StageSelectPage', files(drawings)) },
  ];
  // Here the row depends on existing jobs, not on the right that the first tab checks. Any job
  // counts, even one that is not done.
  if (hasMeasurements.isAny) {
    const openJobs = open('MeasurementConditionRecordPage');
    entries.unshift({ name: t('实测实量'), icon: 'icon_main_measurement', kind: 'measurement', open: openJobs });
  }
  return <Entries {...{ entries, navigation }} />;
}

interface Tab extends StateTab {
  Pane: (props: PaneProps) => React.ReactNode;
}

/**
 * A function rather than a constant, so t runs at each render of the page and not once when the
 * module is loaded.
 */
const makeTabs = (): Tab[] => [
  { title: t('全部'), state: 'offered', Pane: Offered },
  { title: t('已缓存'), state: 'stored', Pane: Stored },
  { title: t('缓存中'), state: 'moving', Pane: TransferList },
];

/** Tabs for data that can be downloaded, data on the device, and current downloads. */
export const OfflineDownloadPage = ({ navigation }: { navigation: HubNavigation }) => (
  <Page navigation={navigation} title={t('离线数据缓存')}>
    <StateTabs tabs={makeTabs()} renderList={({ Pane }) => <Pane navigation={navigation} />} />
  </Page>
);

const styles = StyleSheet.create({ rows: inColumn.form });
