import { useState } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { getMaximumSegments } from '#/services/buildings';
import type { FormType } from '#/services/inspectionForms';
import { RecordList } from '#/widgets/lists/RecordList';
import { idOf, useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { SegmentForms } from './SegmentForms';

interface Props {
  navigation: Navigator;
  route: { params?: { item?: FormType } };
}

/** The forms of one type, grouped by site section. */
export default function InspectionFormPage({ navigation, route }: Props) {
  const { id: typeId = '', name } = route.params?.item ?? {};
  const list = useRecords({
    load: async () => await getMaximumSegments(storage.loadProject()),
    query: null,
  });
  const [opened, setOpened] = useState<ReadonlySet<string>>();
  // The first section is expanded until the user changes that.
  const open = opened ?? new Set(list.records.slice(0, 1).map(idOf));
  const toggle = (id: string) => {
    const next = new Set(open);
    if (!next.delete(id)) next.add(id);
    setOpened(next);
  };
  return (
    <Page navigation={navigation} title={name} column="reading">
      <RecordList
        list={list}
        renderRow={({ item }) => (
          <SegmentForms
            {...{ navigation, typeId }}
            segment={item}
            marker={list.records}
            isOpen={open.has(idOf(item))}
            onToggle={() => toggle(idOf(item))}
          />
        )}
        empty={<NoDataView text={t('请联系管理员去web端配置标段信息')} />}
        contentStyle={inColumn.reading}
      />
    </Page>
  );
}
