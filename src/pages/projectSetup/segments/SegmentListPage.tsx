import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { getSegmentList } from '#/services/projectSetup';
import { EntryRow } from '../EntryRow';
import type { SetupListProps } from '../params';
import { SetupListPage } from '../SetupListPage';

/** The sections into which a project is divided. */
export default function SegmentListPage({ navigation, route }: SetupListProps) {
  const { projectId, tenantId } = route.params;
  const own = { projectId, tenantId };
  return (
    <SetupListPage
      navigation={navigation}
      title={t('标段划分')}
      load={() => getSegmentList(tenantId, projectId)}
      empty={t('您还未创建标段，请创建')}
      create={t('创建标段')}
      onCreate={() => storage.pushNext(navigation, 'SegmentCreatePage', own)}
      renderRow={(segment) => (
        <EntryRow
          icon="icon_main_layers"
          title={segment.name}
          note={segment.buildings?.map(({ name }) => name).join('，')}
          onPress={() => storage.pushNext(navigation, 'SegmentCreatePage', { ...own, item: segment })}
        />
      )}
    />
  );
}
