/*
 * Offers the list from getPartials as a grid and opens the basic info page with the chosen works,
 * reduced to id and name.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { getPartials } from '#/services/measurement';
import { requireList } from '#/transport/request';
import type { StartValues } from '../bill/lastMeasurement';
import { GridChoicePage } from './GridChoicePage';

interface Props {
  navigation: Navigator;
  route: { params?: Pick<StartValues, 'relevantBlueprint'> };
}

/** The first step of a measurement that starts on a drawing: choosing the type of works. */
export default function MeasurementPartialPage({ navigation, route }: Props) {
  // The route may come without params. The drawing is passed on only if it has a file id, so a
  // start without one opens the next page with no drawing at all.
  const drawing = route.params?.relevantBlueprint;
  return (
    <GridChoicePage
      navigation={navigation}
      title={t('选择分部分项工程')}
      load={async () => requireList(await getPartials())}
      failed={t('获取分部分项工程信息失败')}
      empty={t('未获取到分部分项工程信息')}
      onChoose={({ id, name }) =>
        storage.pushNext(navigation, 'MeasurementBasicInfoPage', {
          pageType: 'partial',
          selectedPartial: { id, name },
          relevantBlueprint: drawing?.drawingKdocFileId ? drawing : undefined,
        })
      }
    />
  );
}
