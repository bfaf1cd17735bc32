import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { getElementTypeList } from '#/services/measurement';
import { GridChoicePage } from './GridChoicePage';

/** The first step of measuring a certain type of building element. Only the items for that type are offered then. */
export default function MeasurementElementTypePage({ navigation }: { navigation: Navigator }) {
  const load = async () => {
    const types = await getElementTypeList(storage.loadProject());
    return types.map(({ elementTypeId, name }) => ({ id: elementTypeId, name }));
  };
  return (
    <GridChoicePage
      navigation={navigation}
      title={t('选择构件类型')}
      load={load}
      failed={t('获取构件类型失败')}
      empty={t('未获取到构件类型')}
      onChoose={({ id: elementTypeId, name }) =>
        storage.pushNext(navigation, 'MeasurementBasicInfoPage', { selectedElementType: { elementTypeId, name } })
      }
    />
  );
}
