/*
 * Lists the registered devices page by page and groups them under day headings. The record list
 * asks loadPage for more entries and dayOf for the heading of each one. Pressing a card hands its
 * device to the detail page, and the bar opens the page for adding one. The list loads again when
 * the update key from the changes module is emitted.
 */
import { formatDate, getDay } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AboveBar, CreateBar, RecordCard } from '#/records';
import { getEquimentManagementList, type RegisteredEquipment } from '#/services/materials';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { Page } from '#/widgets/Page';
import { EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL } from './changes';

const SIZE = 20;

/**
 * The list counts pages from 0 and the server from 1, so page 0 is requested as 1 and page 2 as 3.
 * The reply is renamed to the shape that useRecords reads: list becomes content, and pages becomes
 * totalPages.
 */
const loadPage = async (page: number) => {
  const { data } = await getEquimentManagementList({
    projectId: storage.loadProject(),
    tenantId: storage.getTenantId(),
    page: page + 1,
    size: SIZE,
  });
  return { content: data.list, totalPages: data.pages };
};

/**
 * Compares days as text, which relies on getDay returning the same yyyy-MM-dd form. Today and
 * yesterday get words, and older days keep the date.
 */
const dayOf = ({ createDate }: RegisteredEquipment): string => {
  const day = formatDate(createDate, 'yyyy-MM-dd');
  if (day === getDay()) return t('今天');
  return day === getDay(-1) ? t('昨天') : day;
};

interface Props {
  navigation: Navigator;
  route: { params?: { name?: string; params?: { name?: string } } };
}

/** The devices that were brought to the site, grouped by day. */
export default function EquipmentManagementListPage({ navigation, route }: Props) {
  // The title may come from either level of the params. If the inner object exists, its name alone
  // counts, and the outer name is ignored even when the inner one is empty.
  const { name, params } = route.params ?? {};
  const list = useRecords({ load: loadPage, query: null, reloadOn: [EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL] });
  // The thumbnail is the first live picture, or the first certificate if there are no pictures.
  // With neither, the image gets no id.
  const renderCard = (item: RegisteredEquipment) => (
    <RecordCard
      title={item.equipmentName ?? ''}
      isName
      icon="icon_facility_device"
      lines={[`${t('填报人：')}${item.personName ?? ''}`, `${t('填报单位：')}${item.deptName ?? ''}`]}
      onPress={() =>
        storage.pushNext(navigation, 'EquipmentManagementDetailPage', {
          params: { projectId: storage.loadProject(), item },
        })
      }
    >
      <ThumbnailImage objectId={[...(item.livePictures ?? []), ...(item.certificateFiles ?? [])][0]?.objectId} />
    </RecordCard>
  );
  return (
    <Page navigation={navigation} title={(params ? params.name : name) || t('设备清单')} column="full">
      <AboveBar bar={<CreateBar onPress={() => storage.pushNext(navigation, 'EquipmentManagementAddPage')} />}>
        <RecordList list={list} cardWidth={380} titleOf={dayOf} renderRow={({ item }) => renderCard(item)} />
      </AboveBar>
    </Page>
  );
}
