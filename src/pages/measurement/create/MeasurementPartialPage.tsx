import { useState } from 'react';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { getPartials } from '#/services/measurement';
import { requireData } from '#/services/request';
import { SelectableGridView } from '#/widgets/documents/SelectableGridView';
import { LoadingView } from '#/widgets/LoadingView';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import type { ChosenBefore, Works } from './basicFields';

interface Props {
  navigation: Navigator;
  route: { params?: Pick<ChosenBefore, 'relevantBlueprint'> };
}

/** The first step of a measurement that begins on a drawing: which works are measured there. */
export default function MeasurementPartialPage({ navigation, route }: Props) {
  const drawing = route.params?.relevantBlueprint;
  const [chosen, setChosen] = useState<Works>();
  const { records, error, loading, retry } = useRecords<Works, object>({
    load: async () => requireData(await getPartials()) ?? [],
    query: {},
  });
  const choose = (works: Works) => {
    setChosen(works);
    storage.pushNext(navigation, 'MeasurementBasicInfoPage', {
      pageType: 'partial',
      selectedPartial: { id: works.id, name: works.name },
      relevantBlueprint: drawing?.drawingKdocFileId ? drawing : undefined,
    });
  };
  const content = () => {
    if (error) return <NoDataView text={t('获取分部分项工程信息失败')} onPress={retry} />;
    if (records.length) {
      return (
        <SelectableGridView
          data={[...records]}
          numColumns={2}
          getItemText={({ name }) => name}
          isSelected={({ id }) => sameId(id, chosen?.id)}
          onItemSelected={choose}
        />
      );
    }
    return loading !== undefined ? (
      <LoadingView />
    ) : (
      <NoDataView text={t('未获取到分部分项工程信息')} onPress={retry} />
    );
  };
  return (
    <Page navigation={navigation} title={t('选择分部分项工程')}>
      {content()}
    </Page>
  );
}
